/*
 * Spends processor time on purpose by drawing random numbers whose results nobody reads, and
 * registers two components for use in scenes.
 */
#include "game/services/bridge/TestingTools.h"

#include <limits>

#include "engine/math/Numbers.h"
#include "engine/math/Random.h"

using namespace engine;

void CPULoad::OnUpdate() {
    int count = loopCount;
    if (randomizeInPercent > 0) {
        // With 50 percent, 3000000 loops become something between 1500000 and 4500000.
        const float share = float(randomizeInPercent) * 0.01f;
        count = RoundToInt(float(loopCount) * Random::Shared().Range(1 - share, 1 + share));
    }
    constexpr float largest = std::numeric_limits<float>::max();
    for (int i = 0; i < count; ++i) Random::Shared().Range(-largest, largest);
}

DESCRIBE(CPULoad, Component) {
    FIELDS(loopCount, randomizeInPercent);
}

namespace VavurIvir {
DESCRIBE(AndroidKeyHashGenerator, Component) {}
}  // namespace VavurIvir
