/*
 * Checks which provider a PatternSelector picks, when it stops waiting and what it reports. For
 * provides the config and tells the selector its ad unit, Select starts a choice, and the test
 * then reports provider states or lets time run until the task is done. Finish hands over the
 * result of a show, which can move the pattern on and send an analytics event. The selector keeps
 * its place between choices, so the order of calls within a test counts.
 */
#include "sdk/ads/selectors/PatternSelector.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "Sources.h"
#include "engine/core/Describe.h"
#include "tests/sdk/privacy_analytics/business_logic/Receivers.h"

using namespace Sources;
using Quorvane::Advertisements::Selectors::PatternSelector;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::MatchesRegex;

namespace Sources {
DESCRIBE(OwnAds, StateEventBase, ICrossPromoProvider) {}
}  // namespace Sources

namespace {

using Choice = engine::Task<std::shared_ptr<IAdUnitProvider>>;

class PatternSelection : public testing::Test {
protected:
    /// The rules are members of the selector's settings.
    template <class Result>
    void For(const std::string& rules) {
        BringOwnNeighbours("");
        engine::Clock::SetUtc(engine::Clock::UtcNow());  // moves with the frames from now on
        Quorvane::Utility::ThreadUtility::SetMainThreadId();
        // The rules are put in right after the timeout and its comma, so they are a list of
        // members without braces: "defaultPattern":"m" gives
        // {"timeoutMs":45000,"defaultPattern":"m"}.
        engine::Resources::Provide("Core/config.json",
                                   R"({"PatternSelectorConfigNode":{"loadRemoteSelectorConfiguration":false,
                                   "selectorConfigManual":{"timeoutMs":45000,)" +
                                       rules + "}}}");
        ASSERT_TRUE(Core::IsInitialized());
        selector.AdResultType = &engine::Types::Of<Result>();
    }
    Choice Select(bool immediate = false) {
        return selector.SelectProvider({mediation, own}, "coins", immediate, cancel.Token());
    }
    void Finish(const std::shared_ptr<IAdUnitProvider>& provider, bool wasShown = true) {
        RewardedAdResult result("coins");
        result.WasSuccess = wasShown;
        // typeid follows the pointer to the real class, so the result names Mediation or OwnAds
        // and not the common interface.
        result.ProviderType = &engine::Types::Of(typeid(*provider));
        selector.OnFinished(result);
    }
    // The four frames let a waiting choice act on the new state before the caller looks at it.
    static void Report(ScriptedProvider& provider, AdState state) {
        provider.Report(state);
        RunFrames(4);
    }

    PatternSelector selector;
    engine::CancelSource cancel;
    std::shared_ptr<Mediation> mediation = std::make_shared<Mediation>();
    std::shared_ptr<OwnAds> own = std::make_shared<OwnAds>();
};

}  // namespace

TEST_F(PatternSelection, MovesOnWithEveryAdThatWasShown) {
    For<IBannerAdResult>(R"("defaultPattern":"cmm")");
    mediation->isReady = own->isReady = true;
    std::string taken;
    // A show that fails leaves the pattern where it is: c is shown, m fails and is played again,
    // the last m is shown, and the loop returns to c.
    for (const bool wasShown : {true, false, true, true, true}) {
        const auto chosen = Select().Result();
        taken += chosen == own ? 'c' : 'm';
        Finish(chosen, wasShown);
    }
    EXPECT_EQ(taken, "cmmmc");
    EXPECT_EQ(own->reason, "pattern-fill");
}

TEST_F(PatternSelection, MakesDoWithTheProvidersThereAre) {
    For<IRewardedAdResult>(R"("defaultPattern":"b")");
    const auto select = [&](AdUnitProviders providers) {
        return selector.SelectProvider(std::move(providers), "coins", false, {}).Result();
    };
    // A lone provider is returned even if it is not ready. With two, the b wants a bidder, and as
    // neither is an IBiddingProvider the mediation takes the step.
    EXPECT_EQ(select({}), nullptr);
    EXPECT_EQ(select({mediation}), mediation) << "ready or not";
    EXPECT_EQ(select({own}), own);
    EXPECT_EQ(own->reason, "misconfiguration-fill");
    mediation->isReady = true;
    EXPECT_EQ(select({own, mediation}), mediation) << "nobody bids";
}

TEST_F(PatternSelection, ReportsTheMediationsAdsThatOwnOnesStoodInFor) {
    For<IRewardedAdResult>(R"("defaultPattern":"m")");
    own->isReady = true;
    const auto fill = [&] {
        const Choice choice = Select();
        // The 60 seconds exceed the timeout of 45, yet the choice stays open until the mediation
        // has answered with a failure.
        RunFor(60);
        EXPECT_FALSE(choice.IsDone()) << "the mediation may still have one";
        Report(*mediation, AdState::PrepareFailed);
        EXPECT_EQ(choice.Result(), own);
        Finish(own);
        return Receivers::HeardBy("analytics");
    };
    EXPECT_THAT(fill(), ElementsAre(MatchesRegex(
                            R"(cp_pre_fill providerType="Mediation" adPlacement="coins" adUnitName="Rewarded" )"
                            R"(timeSinceStartup="60[0-9.]*" reason="PreFill" wasOfflineFillCp="False")")));
    EXPECT_EQ(own->reason, "pre-fill");

    own->isOffline = true;
    EXPECT_THAT(fill(), IsEmpty()) << "nobody has ads without a network";
    EXPECT_EQ(own->reason, "offline-fill");

    own->isOffline = false;
    Finish(mediation);
    EXPECT_EQ(fill().size(), 1u);
    EXPECT_EQ(own->reason, "no-fill");
    // No new choice was made since the last report, so finishing again has nothing to send.
    Finish(own);
    EXPECT_THAT(Receivers::HeardBy("analytics"), IsEmpty()) << "reported already";
}

TEST_F(PatternSelection, EndsWithNoneSoThatTheMediationCanBeAskedAgain) {
    For<IRewardedAdResult>(R"("defaultPattern":"m")");
    const Choice choice = Select();
    RunFor(5);
    Report(*mediation, AdState::PrepareFailed);
    // The failure comes at 5 seconds, the choice is still open at about 44 and has ended by about
    // 46, on either side of the timeout of 45.
    RunFor(39);
    EXPECT_FALSE(choice.IsDone()) << "an own ad may still come";
    RunFor(2);
    ASSERT_TRUE(choice.IsDone());
    EXPECT_EQ(choice.Result(), nullptr);
}

TEST_F(PatternSelection, FullScreenAdsTakeTheMediationAsSoonAsItIsReady) {
    For<IInterstitialAdResult>(R"("defaultPattern":"c")");
    const Choice choice = Select();
    Report(*mediation, AdState::Ready);
    EXPECT_EQ(choice.Result(), mediation);

    mediation->isReady = false;
    const Choice hopeless = Select();
    // Cancelling completes the task with a null result instead of leaving it open.
    cancel.Cancel();
    RunFrames(4);
    EXPECT_TRUE(hopeless.IsDone());
    EXPECT_EQ(hopeless.Result(), nullptr);
}

TEST_F(PatternSelection, ABannerLeavesTheMediationTheRestOfItsTime) {
    For<IBannerAdResult>(R"("defaultPattern":"m")");
    own->isReady = true;
    for (const bool comesInTime : {true, false}) {
        mediation->isReady = false;
        const Choice choice = Select();
        RunFor(5);
        Report(*mediation, AdState::PrepareFailed);
        // At about 40 seconds the own ad is ready and the mediation has failed once, yet the
        // banner still waits. A Ready now wins; without it the choice ends past 45 with something
        // other than the mediation.
        RunFor(35);
        EXPECT_FALSE(choice.IsDone());
        if (comesInTime) Report(*mediation, AdState::Ready);
        RunFor(6);
        EXPECT_TRUE(choice.IsDone());
        EXPECT_EQ(choice.Result() == mediation, comesInTime);
    }
}

TEST_F(PatternSelection, NeverWaitsDuringAShow) {
    For<IRewardedAdResult>(R"("defaultPattern":"m")");
    // With immediate set the result is there without running a frame, even if nobody is ready. The
    // empty prepareTimes below show that the mediation was not asked to load.
    EXPECT_EQ(Select(true).Result(), own) << "not ready either";
    own->isReady = true;
    EXPECT_EQ(Select(true).Result(), own);
    mediation->isReady = true;
    EXPECT_EQ(Select(true).Result(), mediation);
    EXPECT_THAT(mediation->prepareTimes, IsEmpty());
}

/// A threshold of 0.01 for a thousand impressions.
TEST_F(PatternSelection, OwnAdsStandInForThoseThatPayTooLittle) {
    // 0.01 for a thousand is 0.00001 for one impression, so 0.00002 passes and 0.000009 falls
    // short.
    constexpr double enough = 0.00002, tooLittle = 0.000009;
    For<IRewardedAdResult>(R"("ecpmOn":true,"ecpmThreshold":0.01)");
    for (const engine::Type* unit : {&engine::Types::Of<IRewardedAdResult>(), &engine::Types::Of<IBannerAdResult>()}) {
        SCOPED_TRACE(unit->name);
        selector.AdResultType = unit;
        mediation->isReady = own->isReady = true;
        mediation->revenue = enough;
        EXPECT_EQ(Select().Result(), mediation);
        mediation->revenue = tooLittle;
        EXPECT_EQ(Select().Result(), own);
        EXPECT_EQ(own->reason, "ecpm-fill");
    }
    selector.AdResultType = &engine::Types::Of<IRewardedAdResult>();
    own->isReady = false;
    // The mediation's ad still pays too little, so the choice waits for an own one and settles for
    // the mediation once that has failed.
    const Choice choice = Select();
    EXPECT_FALSE(choice.IsDone());
    Report(*own, AdState::PrepareFailed);
    EXPECT_EQ(choice.Result(), mediation) << "better than nothing";
}

TEST_F(PatternSelection, BiddingComesBetweenTheMediationAndOwnAds) {
    For<IRewardedAdResult>(R"("defaultPattern":"m","openRtbBidFloor":0.1)");
    const auto bidding = std::make_shared<Bidding>();
    for (const engine::Type* unit : {&engine::Types::Of<IRewardedAdResult>(), &engine::Types::Of<IBannerAdResult>()}) {
        SCOPED_TRACE(unit->name);
        selector.AdResultType = unit;
        bidding->isReady = own->isReady = true;
        // Own ads stand first in the list and are ready, but bidding is taken: the order of the
        // list does not decide.
        const Choice choice = selector.SelectProvider({own, bidding, mediation}, "coins", false, {});
        Report(*mediation, AdState::PrepareFailed);
        Report(*mediation, AdState::PrepareFailed);  // the banner tries twice
        EXPECT_EQ(choice.Result(), bidding);
        // Taking the floor out empties it, so the second unit has to set it again.
        EXPECT_EQ(std::exchange(bidding->floor, ""), "0.1 USD");
    }
}
