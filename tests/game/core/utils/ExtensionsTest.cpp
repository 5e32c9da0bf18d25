/*
 * Checks that quick vibrations reach the device once unless forced, that big numbers are shortened
 * with K and M, and that a smoothed curve stays between the values of its keys.
 */
#include <gtest/gtest.h>

#include "engine/core/Journal.h"
#include "game/core/utils/Extensions.h"
#include "game/core/utils/Vibration.h"
#include "game/core/utils/VibrationController.h"
#include "tests/support/Frames.h"

using namespace engine;

TEST(Vibration, RapidHitsAreFeltOnceUnlessForced) {
    SceneObject::Create("Switch")->Add<VibrationController>();
    RunFrames(1);
    // The mark is taken when this lambda is created, so it counts just the device entries written
    // after that.
    const auto felt = [mark = Journal::Mark()] { return Journal::Since(mark, {Journal::Kind::Device}).size(); };
    Vibration::PlayLightVibe();
    RunFrames(5);
    Vibration::PlayLightVibe();
    EXPECT_EQ(felt(), 1u);
    // Forcing gets this one through at once, and eight frames later a plain light one is felt
    // again: 1 + 1 + 1 = 3.
    Vibration::PlayHeavyVibe(true);
    RunFrames(8);
    Vibration::PlayLightVibe();
    EXPECT_EQ(felt(), 3u);
}

TEST(Extensions, LargeNumbersAreShortened) {
    // 99999 is 99.999 thousand and rounds up to 100K. 999999 becomes 1000K in the same way,
    // because M starts at a full million. A negative number keeps its digits.
    const std::pair<double, const char*> cases[] = {{9999, "9,999"}, {10000, "10K"},    {12340, "12.34K"},
                                                    {99999, "100K"}, {150000, "150K"},  {999999, "1000K"},
                                                    {1000000, "1M"}, {1500000, "1.5M"}, {-20000, "-20,000"}};
    for (const auto& [number, text] : cases) EXPECT_EQ(Extensions::KiloFormat(number), text);
}

TEST(Extensions, ASmoothCurveNeverRunsPastItsKeys) {
    const Curve curve = Extensions::AsClampedAuto(Curve::Flat({{0, 0}, {1, 5}, {2, 5}, {3, 0}}));
    // The keys at 1 and 2 share the value 5, where a smooth curve could easily bulge above them.
    // The small margins allow for float rounding.
    for (float t = 0; t <= 3; t += 0.05f) {
        EXPECT_LE(curve.Evaluate(t), 5.0001f);
        EXPECT_GE(curve.Evaluate(t), -0.0001f);
    }
}
