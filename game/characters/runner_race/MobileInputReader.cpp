/*
 * Measures the time between touches and asks the runner to jump when two come close enough
 * together.
 */
#include "game/characters/runner_race/MobileInputReader.h"

#include "game/characters/runner_race/CorvalloManager.h"
#include "game/characters/runner_race/RunnerInputs.h"

using namespace engine;

void MobileInputReader::OnPointerDown(const PointerEvent&) {
    const double now = Clock::Time();
    const bool isSecond = now - lastTapTime < doubleTapThreshold;
    auto* runner = CorvalloManager::InputOr(playerInput);
    if (isSecond && runner) runner->OnTouchRelease();
    // A used pair is forgotten, so at 0.3 s taps at 10.0, 10.2 and 10.4 jump once.
    lastTapTime = isSecond ? 0 : now;
}

DESCRIBE(MobileInputReader, Component) {
    FIELDS(playerInput, doubleTapThreshold);
}
