/*
 * Checks that review flows launched while others are still open all reach the phone and raise the
 * shared event, while a callback is called for its own launch alone.
 */
#include <gtest/gtest.h>

#include "sdk/foundation/core/Core.h"
#include "sdk/privacy_analytics/rate_me/IRateMeService.h"
#include "tests/support/Frames.h"
#include "tests/support/OwnNeighbours.h"
#include "tests/support/PhoneCalls.h"

TEST(RateMe, TellsWhenTheReviewIsOver) {
    BringOwnNeighbours("sdk_privacy_analytics_rate_me");
    auto& reviews = *Core::GetService<Quorvane::RateMe::IRateMeService>();
    int finished = 0, first = 0, second = 0;
    reviews.ReviewFlowFinished.Subscribe([&] { ++finished; });
    reviews.LaunchReviewFlow([&] { ++first; });
    RunFrames(1);
    reviews.LaunchReviewFlow([&] { ++second; });
    // A launch without a callback is allowed and still counts among the three finished ones.
    reviews.LaunchReviewFlow(nullptr);
    EXPECT_EQ(finished, 0);
    RunFrames(10);
    EXPECT_EQ(PhoneCalls("RateMe").size(), 3);
    EXPECT_EQ(finished, 3);
    EXPECT_EQ(first, 1);
    EXPECT_EQ(second, 1);
}
