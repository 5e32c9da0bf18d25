/*
 * Checks the lowest price, or bid floor, that the providers send along when they load an ad while
 * another is ready. Each test scripts prices and errors in AdMediation::answers, prepares a
 * provider and lets time pass with RunFor. The loads are then read back from the journal, where a
 * mark separates those of one phase from earlier ones. Two providers never share a record, but the
 * answers are shared by the whole test.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "Providers.h"

using namespace engine;
using namespace Quorvane::Advertisements;
using namespace Quorvane::Advertisements::Mediation;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::Not;
using testing::SizeIs;

/// Bid floors of the loads that had one: "b 60".
static std::vector<std::string> Floors(uint64_t mark = 0) {
    std::vector<std::string> floors;
    for (const std::string& load : MediationCalls("MediatedAd.Load(", mark)) {
        // The text reads "Rewarded", "a", 60) here. Three characters past the first comma stands
        // the identifier, and after the last space the floor, so this works only for identifiers
        // of one letter.
        const std::string id = load.substr(load.find(',') + 3, 1), floor = load.substr(load.rfind(' ') + 1);
        // A load asked with 0 had no floor and is left out; otherwise the closing bracket is cut
        // off, which turns 60) into 60.
        if (floor != "0)") floors.push_back(id + " " + floor.substr(0, floor.size() - 1));
    }
    return floors;
}

TEST(BidFloor, RisesAboveTheBestAdAndFallsAfterFailures) {
    ConfigureMediation();
    // The best ad brings 0.05, or 50 for a thousand shows, and a fifth more makes the floor of 60.
    // The other ad pays 25 for a thousand, so it misses 60, 40 and 30.
    AdMediation::answers.revenues = {{"a", 0.025}, {"b", 0.05}};
    Recorded<MediationRewardedProvider> provider;
    provider->Prepare("menu");
    RunFor(10);
    EXPECT_THAT(Floors(), ElementsAre("a 60", "a 60", "a 40", "a 30")) << "the pauses grow";
    EXPECT_EQ(provider->State(), AdState::Ready);
    const uint64_t mark = Journal::Mark();
    // 20 is the first floor below the 25 that "a" pays. That load succeeds, and nothing more is
    // asked for in the 200 seconds.
    RunFor(200);
    EXPECT_THAT(MediationCalls("MediatedAd.Load(", mark), ElementsAre(R"("Rewarded", "a", 20))"));
}

TEST(BidFloor, ReturnsSoonAfterTheNetworkDoesWithoutHavingAskedOften) {
    ConfigureMediation();
    AdMediation::answers.loadError = "offline";
    Recorded<MediationRewardedProvider> provider;
    for (int minute = 0; minute < 10; ++minute) {
        provider->Prepare("menu");
        RunFor(60);
    }
    EXPECT_EQ(provider->State(), AdState::PrepareFailed);
    // Ten minutes without a network may cost fewer than 60 loads, though Prepare is called again
    // each minute.
    EXPECT_THAT(MediationCalls("MediatedAd.Load("), SizeIs(testing::Lt(60)));
    AdMediation::answers.loadError = "";
    // Prepare is not called any more, so the provider's own next attempt has to come within these
    // 70 seconds.
    RunFor(70);
    EXPECT_EQ(provider->State(), AdState::Ready);
}

TEST(BidFloor, BannersHaveNone) {
    ConfigureMediation();
    Recorded<MediationBannerProvider> provider;
    provider->Prepare("menu");
    RunFor(2);
    // Floors leaves out the loads asked with 0, so an empty list means that no banner load carried
    // a floor.
    EXPECT_THAT(Floors(), IsEmpty());
}

TEST(BidFloor, RisesTenTimesUntilTheNextShow) {
    ConfigureMediation();
    Recorded<MediationRewardedProvider> provider;
    // Lives outside the lambda, so the second run goes on from the price the first one reached
    // instead of starting low again.
    double revenue = 0.01;
    const auto runRisingMarket = [&] {
        // 200 steps of 0.04 seconds make 8 seconds, with the price 5% higher at each step. Four
        // steps already outgrow a raise of 20%, so it is the limit of ten that stops the floors
        // and not the market.
        for (int i = 0; i < 200; ++i, revenue *= 1.05) {
            AdMediation::answers.revenues = {{"a", revenue}, {"b", revenue}};
            RunFor(0.04);
        }
    };
    provider->Prepare("menu");
    runRisingMarket();
    EXPECT_THAT(Floors(), SizeIs(10));
    const uint64_t mark = Journal::Mark();
    provider->Show("menu");
    // The show starts the count anew, so floors turn up again after the mark.
    runRisingMarket();
    EXPECT_THAT(Floors(mark), Not(IsEmpty()));
}

TEST(BidFloor, AnAdWithoutAPriceCountsAsItEarnedLastTime) {
    ConfigureMediation();
    AdMediation::answers.revenues = {{"a", 0}, {"b", 0}};
    Recorded<MediationRewardedProvider> provider;
    provider->Prepare("menu");
    RunFor(0.45);
    // An ad that has never had a price counts as 0.001.
    EXPECT_FLOAT_EQ(float(provider->ExpectedRevenue()), 0.001f);
    // The price stands only for the 0.1 seconds after the show begins. The next load is answered
    // with 0 again, so the 0.004 expected at the end has to be remembered from the show.
    AdMediation::answers.revenues["b"] = 0.004;
    provider->Show("menu");
    RunFor(0.1);
    AdMediation::answers.revenues["b"] = 0;
    RunFor(4);
    EXPECT_DOUBLE_EQ(provider->ExpectedRevenue(), 0.004);
}

/// Its removal would take away the end of the show, and the reward with it.
TEST(BidFloor, AFailedLoadLeavesTheAdOnTheScreenAlone) {
    ConfigureMediation();
    AdMediation::answers.revenues = {{"a", std::nullopt}, {"b", std::nullopt}};
    Recorded<MediationRewardedProvider> provider;
    provider->Prepare("menu");
    RunFor(0.45);
    // Set between load and show: the ad on the screen is already loaded, while loads made during
    // its show fail.
    AdMediation::answers.loadError = "offline";
    provider->Show("menu");
    RunFor(3.2);
    EXPECT_TRUE(dynamic_cast<IRewardedAdResult&>(*provider->CurrentResult()).WasRewarded);
}

TEST(BidFloor, FollowsRemoteValues) {
    using Values = Quorvane::Firebase::IFirebaseRemoteConfigService::Values;
    // The floor starts from 50, the 0.05 of "b" for a thousand shows. A raise of 50% gives 75,
    // while a negative raise and one meant for interstitials leave the usual 20% and so 60.
    // Without retries the second floor is already the lower 40. Only "true" turns the mechanism
    // off; "yes" does not.
    const struct {
        Values values;
        std::vector<std::string> floors;  ///< the first two
    } cases[] = {{{{"INCREASE_BID_FLOOR_REWARDED", "50"}}, {"a 75", "a 75"}},
                 {{{"INCREASE_BID_FLOOR_REWARDED", "-5"}}, {"a 60", "a 60"}},
                 {{{"INCREASE_BID_FLOOR_INTERSTITIAL", "50"}}, {"a 60", "a 60"}},
                 {{{"NUMBER_OF_BID_RETRIES_REWARDED", "0"}}, {"a 60", "a 40"}},
                 {{{"DISABLED_BID_FLOOR_MECHANISM_REWARDED", "true"}}, {}},
                 {{{"DISABLED_BID_FLOOR_MECHANISM_REWARDED", "yes"}}, {"a 60", "a 60"}}};
    ConfigureMediation();
    AdMediation::answers.revenues = {{"a", 0.02}, {"b", 0.05}};
    for (const auto& [values, floors] : cases) {
        Recorded<MediationRewardedProvider> provider;
        // The values come before Prepare so that the first floor already follows them.
        provider->Manager().FetchRemoteConfiguration(std::make_shared<Values>(values));
        // The journal runs on through all cases, so each one reads only from its own mark.
        const uint64_t mark = Journal::Mark();
        provider->Prepare("menu");
        RunFor(2.5);
        EXPECT_EQ(Floors(mark), floors) << values.begin()->first << " " << values.begin()->second;
    }
}

TEST(AdUnitManager, TakesRemoteIdentifiersInPlaceOfItsOwnOrAddsThem) {
    using Values = Quorvane::Firebase::IFirebaseRemoteConfigService::Values;
    const auto tell = [](auto& provider, const char* ids) {
        provider->Manager().FetchRemoteConfiguration(
            std::make_shared<Values>(Values{{"INTERSTITIAL_ADUNIT_IDS", ids}}));
        std::string now;
        // The identifiers are single letters, so the joined text shows both which ads there are
        // and their order.
        for (const auto& ad : provider->Manager().Ads()) now += ad->AdUnitId();
        return now;
    };
    ConfigureMediation();
    // The remote identifiers given to the first provider do not reach the second one, which still
    // has its own "a" and "b".
    Recorded<MediationInterstitialProvider> provider, other;
    // The first remote list replaces the provider's own ads, and blanks around the identifiers are
    // dropped. The second list only adds "e": "c" stays although it is no longer named, and "d" is
    // not doubled.
    EXPECT_EQ(tell(provider, " c, d"), "cd");
    EXPECT_EQ(tell(provider, "d,e"), "cde");
    EXPECT_EQ(tell(other, ""), "ab");
}
