/*
 * Pins down the edge cases of the number helpers: rounding and numbers too large for an int,
 * damping towards a goal, angles that cross the full circle, and the tolerances of comparisons.
 * The expected values are exact where a helper must return its goal or leave its input alone.
 */
#include <gtest/gtest.h>

#include "engine/math/Vector.h"

using namespace engine;

TEST(Numbers, RoundToEvenAndGuardWhatDoesNotFit) {
    // The lowest int stands for a result that does not fit, infinities and NaN included.
    constexpr int none = std::numeric_limits<int>::min();
    constexpr float endless = std::numeric_limits<float>::infinity(),
                    noNumber = std::numeric_limits<float>::quiet_NaN();
    struct Case {
        double value;
        int rounded, truncated, floored, ceiled;
    };
    // Halves go to the even neighbour, so 2.5 gives 2 but 3.5 gives 4.
    for (const Case& test : {Case{2.5, 2, 2, 2, 3},
                             {3.5, 4, 3, 3, 4},
                             {-2.5, -2, -2, -3, -2},
                             {-0.2, 0, 0, -1, 0},
                             {3e9, none, none, none, none},
                             {endless, none, none, none, none},
                             {-endless, none, none, none, none},
                             {noNumber, none, none, none, none}}) {
        EXPECT_EQ(RoundToInt(test.value), test.rounded);
        EXPECT_EQ(RoundToInt(float(test.value)), test.rounded);
        EXPECT_EQ(TruncateToInt(test.value), test.truncated);
        EXPECT_EQ(FloorToInt(float(test.value)), test.floored);
        EXPECT_EQ(CeilToInt(test.value), test.ceiled);
    }
}

TEST(Numbers, SmoothDampReachesItsGoalAndRestsInAStandingFrame) {
    float velocity = 3;
    // No time passes, so value and velocity must stay as they are, even with a smoothing time of
    // zero.
    EXPECT_EQ(SmoothDamp(1.0f, 5.0f, velocity, 0, 0), 1);
    EXPECT_EQ(velocity, 3);
    Vector3 speed(1, 2, 3);
    EXPECT_EQ(SmoothDamp(Vector3(1, 1, 1), Vector3(5, 5, 5), speed, 0.5f, 0), Vector3(1, 1, 1));
    EXPECT_EQ(speed, Vector3(1, 2, 3));

    float value = 350;
    velocity = 0;
    float last = value;
    for (int i = 0; i < 200; ++i) {
        value = SmoothDampAngle(value, 10, velocity, 0.3f, 0.02f);
        EXPECT_GE(value, last);
        last = value;
    }
    // From 350 the short way to 10 leads up through 360, and the result is not wrapped back.
    EXPECT_NEAR(value, 370, 0.01f);

    velocity = 1000;  // too fast to stop in time: it ends on the goal
    EXPECT_EQ(SmoothDamp(0.0f, 1.0f, velocity, 0.3f, 0.02f), 1);
    EXPECT_EQ(velocity, 0);
}

TEST(Numbers, AnglesTakeTheShortestWay) {
    EXPECT_FLOAT_EQ(AngleDifference(350, 20), 30);
    EXPECT_FLOAT_EQ(AngleDifference(20, 350), -30);
    // A half turn is as long either way and counts as positive in both orders.
    EXPECT_FLOAT_EQ(AngleDifference(0, 180), 180);
    EXPECT_FLOAT_EQ(AngleDifference(180, 0), 180);
    // The step is added without wrapping, so 350 gives 360 and not 0. The next case stops at its
    // goal, only 5 away.
    EXPECT_FLOAT_EQ(MoveTowardAngle(350, 20, 10), 360);
    EXPECT_FLOAT_EQ(MoveTowardAngle(15, 20, 10), 20);
}

TEST(Numbers, ComparisonsForgiveOnlyRounding) {
    // The tolerance grows with the numbers: half a unit passes at a million, while a
    // hundred-millionth fails at 0.001.
    EXPECT_TRUE(Approximately(1000000, 1000000.5f));
    EXPECT_FALSE(Approximately(0.001f, 0.00100001f));
    EXPECT_FALSE(Approximately(0, 1e-30f));
    EXPECT_EQ(Vector3(1, 1, 1), Vector3(1.000005f, 1, 1));
    EXPECT_FALSE(Vector3(1, 1, 1) == Vector3(1.00002f, 1, 1));
    // Vectors this short become zero instead of a direction, and twice the length is enough for
    // one.
    EXPECT_EQ(Normalized(Vector3(0.00001f, 0, 0)).x, 0);
    EXPECT_FLOAT_EQ(Normalized(Vector3(0.00002f, 0, 0)).x, 1);
    // Remainder keeps the sign of its first number, while Repeat wraps -1 up to 2 and PingPong
    // turns back at 3.
    EXPECT_FLOAT_EQ(Remainder(-7, 3), -1);
    EXPECT_FLOAT_EQ(Repeat(-1, 3), 2);
    EXPECT_FLOAT_EQ(PingPong(4, 3), 2);
}
