#include "sdk/ads/core/AdvertisementsService.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/core/Clock.h"
#include "engine/outside/AdMediation.h"
#include "sdk/foundation/core/Core.h"
#include "tests/support/Frames.h"

using namespace engine;
using namespace Quorvane::Advertisements;
using testing::ElementsAre;

namespace {
class Advertisements : public testing::Test {
protected:
    Advertisements() {
        ads->FullscreenAdShown.Subscribe([this](bool isShown) { Note(isShown ? "covered" : "free"); });
        video->Showing.Subscribe([this] { Note("showing"); });
        video->ShowFailed.Subscribe([this] { Note("failed"); });
        video->Finished.Subscribe([this](IRewardedAdResult& result) {
            Note(result.Placement + (result.WasRewarded ? " rewarded" : " not rewarded"));
        });
    }
    void Note(const std::string& what) { heard.push_back(what); }

    std::vector<std::string> heard;
    IAdvertisementsService* ads = Core::GetService<IAdvertisementsService>();
    IRewardedController* video = ads->GetRewardedController();
};
}  // namespace

TEST_F(Advertisements, AVideoPlaysAndPaysAndTheNextOneIsLoaded) {
    RunFrames(20);
    ASSERT_TRUE(video->IsReady());
    const double start = Clock::RealTime();
    video->Show("unlock_level");
    video->Show("a second tap");
    while (video->IsShowing() && Clock::RealTime() < start + 10) RunFrames(1);
    EXPECT_NEAR(Clock::RealTime() - start, 3, 0.2);
    EXPECT_THAT(heard, ElementsAre("covered", "showing", "free", "unlock_level rewarded"));
    RunFrames(20);
    EXPECT_TRUE(video->IsReady());
}

TEST_F(Advertisements, AVideoClosedTooEarlyPaysNothing) {
    AdMediation::answers.rewards = false;
    RunFrames(20);
    video->Show("coins");
    RunFrames(200);
    EXPECT_EQ(heard.back(), "coins not rewarded");
}

TEST_F(Advertisements, AShowWithoutAnAdFailsAndIsReported) {
    ASSERT_FALSE(video->IsReady());
    bool isTold = false;
    video->Show([&](IRewardedAdResult& result) { isTold = !result.WasSuccess; }, "coins");
    RunFrames(10);
    EXPECT_TRUE(isTold);
    EXPECT_THAT(heard, ElementsAre("covered", "failed", "free", "coins not rewarded"));
}
