/*
 * Draws many numbers and checks the bounds, the spread and the repeatability of the generators,
 * both seeded ones and the shared one.
 */
#include <gtest/gtest.h>

#include "engine/core/World.h"
#include "engine/math/Random.h"

using namespace engine;

TEST(RandomNumbers, WholeRangesLeaveOutTheirEndInBothDirections) {
    struct Case {
        int a, b, lowest, highest;
    };
    // The start can be drawn and the end cannot, also when counting down: 70 to 60 gives 61 to 70.
    // Equal bounds give that number.
    for (const Case& test : {Case{3, 6, 3, 5}, {70, 60, 61, 70}, {4, 4, 4, 4}, {-2, 1, -2, 0}}) {
        std::set<int> seen;
        for (int i = 0; i < 1000; ++i) seen.insert(Random::Shared().Range(test.a, test.b));
        EXPECT_EQ(*seen.begin(), test.lowest);
        EXPECT_EQ(*seen.rbegin(), test.highest);
        EXPECT_EQ(int(seen.size()), test.highest - test.lowest + 1);
    }
    std::set<int> dice;
    for (int i = 0; i < 1000; ++i) dice.insert(Random::Shared().Inclusive(1, 6));
    EXPECT_EQ(dice.size(), 6u);
}

TEST(RandomNumbers, RunsRepeatWithTheirSeedAndInANewLife) {
    Random a(5), b(5), c(6);
    const float first = a.Value();
    EXPECT_EQ(first, b.Value());
    EXPECT_NE(first, c.Value());
    // This has to be the first draw since the world began, or the restart could not bring it back.
    const float shared = Random::Shared().Value();
    World::Restart();
    EXPECT_EQ(Random::Shared().Value(), shared);
}

TEST(RandomNumbers, FillTheirRangeEvenly) {
    Random random(9);
    int below = 0;
    for (int i = 0; i < 10000; ++i) {
        const float value = random.Range(10.0f, 5.0f);
        EXPECT_GE(value, 5);
        EXPECT_LE(value, 10);
        below += value < 6;
        EXPECT_LE(random.InSphere().Length(), 1);
    }
    // A fifth of the range lies below 6. The standard deviation is 40, so 150 leaves ample room.
    EXPECT_NEAR(below, 2000, 150);
}
