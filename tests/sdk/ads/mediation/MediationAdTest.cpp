/*
 * Checks single ads through their wrappers, without a provider around them. The tests load or show
 * a wrapper, let time pass and compare its flags, its events and the segment that the mediation
 * was given. The last test reads the adapter versions from a packaged resource.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "Providers.h"
#include "sdk/ads/mediation/MediationAdapterVersionInfo.h"
#include "sdk/ads/mediation/MediationWrappers.h"

using namespace engine;
using namespace Quorvane::Advertisements;
using namespace Quorvane::Advertisements::Mediation;
using testing::ElementsAre;

TEST(MediationAd, ASecondLoadDoesNotDisturbTheFirst) {
    ConfigureMediation();
    for (const Type* kind :
         {&Types::Of<IBannerAdResult>(), &Types::Of<IInterstitialAdResult>(), &Types::Of<IRewardedAdResult>()}) {
        const auto ad = WrapperCreator::GetWrapper(*kind, "a");
        std::vector<std::string> heard;
        ad->OnAdLoaded.Subscribe([&](auto) { heard.push_back("loaded"); });
        ad->OnAdLoadFailed.Subscribe([&](auto) { heard.push_back("failed"); });
        ad->Load();
        // Comes while the first load is under way. It must neither fail that load nor start
        // another, so one "loaded" is heard in all.
        ad->Load();
        RunFor(0.1);
        // A load takes longer than 0.1 seconds and is over by 0.4, so this looks at the time
        // between.
        EXPECT_TRUE(ad->IsLoading() && !ad->IsFailed() && !ad->IsReady());
        RunFor(0.3);
        EXPECT_THAT(heard, ElementsAre("loaded")) << kind->name;
        EXPECT_TRUE(ad->IsReady() && !ad->IsLoading());
    }
    // Wrappers exist for the three concrete kinds; the common base of results names none and is
    // refused.
    EXPECT_THROW(WrapperCreator::GetWrapper(Types::Of<IAdResult>(), "a"), std::invalid_argument);
}

TEST(MediationAd, LoadsAgainAfterAFailedDisplayWhereTheSettingsSaySo) {
    for (const bool reloads : {false, true}) {
        // Each round has its own configuration, so the world starts anew before it is provided.
        World::StartAfresh();
        // The extra setting begins with a comma because ConfigureMediation puts it right behind
        // another member of the same JSON object.
        ConfigureMediation(reloads ? R"(,"adUnitManagerConfiguration":{"reloadAdsOnFailed":true})" : "");
        InterstitialWrapper ad("a");
        // Nothing has been loaded, so this show is bound to fail. With the setting the ad is
        // loading again soon after; without it, it stays failed.
        ad.Show("menu");
        RunFor(0.1);
        EXPECT_EQ(ad.IsLoading(), reloads);
        EXPECT_EQ(ad.IsFailed(), !reloads);
    }
}

TEST(MediationAd, PutsThePlayerIntoTheSegmentOfWhatTheAdEarns) {
    // The segment follows the price of the loaded ad: 0.2 is highest, 0.1 higher and 0.025 low.
    // For an interstitial a missing price counts like 0 and gives the lowest.
    const struct {
        bool isRewarded;
        std::optional<double> revenue;
        const char* segment;
    } cases[] = {{false, 0.2, "HighestValuable"}, {false, 0.1, "HigherValuable"},
                 {false, 0.025, "LowValuable"},   {false, 0.0, "LowestValuable"},
                 {false, {}, "LowestValuable"},   {false, 0.35, ""},
                 {true, 0.1, "HigherValuable"},   {true, {}, ""}};
    for (const auto& [isRewarded, revenue, segment] : cases) {
        World::StartAfresh();
        ConfigureMediation(R"(,"interstitialDynamicSegmentation":true,"rewardedDynamicSegmentation":true)");
        // Has to be set before Load, since the price arrives with the loaded ad.
        AdMediation::answers.revenues["a"] = revenue;
        const auto ad = WrapperCreator::GetWrapper(
            isRewarded ? Types::Of<IRewardedAdResult>() : Types::Of<IInterstitialAdResult>(), "a");
        ad->Load();
        RunFor(0.4);
        // The trace prints -1 for a missing price, which keeps that case apart from the price 0.
        EXPECT_EQ(AdMediation::Segment(), segment) << isRewarded << " " << revenue.value_or(-1);
    }
}

TEST(MediationAdapterVersionInfo, ComesFromThePackage) {
    // Without the resource the list is empty and nothing is thrown. That result is not kept: the
    // next call finds the resource provided in between.
    EXPECT_TRUE(MediationAdapterVersionInfo::AdapterList().empty());
    Resources::Provide("Core/MediationAdapterVersions.json", R"([{"name":"AdMob","version":"1.0.0"}])");
    const auto list = MediationAdapterVersionInfo::AdapterList();
    ASSERT_EQ(list.size(), 1u);
    EXPECT_EQ(list[0].name + list[0].version, "AdMob1.0.0");
}
