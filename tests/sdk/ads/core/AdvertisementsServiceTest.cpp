/*
 * Runs the advertisement service with providers that it finds by itself through their described ad
 * result types. The tests follow one full-screen ad from show to finish while a banner is up, and
 * check when the service counts as initialized. Controllers are fetched from the service, so
 * ConfigureAds has to come before its first use.
 */
#include "sdk/ads/core/AdvertisementsService.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "ScriptedAds.h"
#include "engine/core/Describe.h"
#include "sdk/ads/core/AdResultTypeAttribute.h"
#include "sdk/ads/core/ProviderCapabilities.h"
#include "sdk/foundation/core/Core.h"

using namespace Quorvane::Advertisements;
using testing::ElementsAre;

namespace TestAds {

// Ready from the start and showing as soon as it is asked, so the banner needs no report from the
// test.
struct BannerSource : ScriptedProvider, IHideableAdProvider {
    BannerSource() {
        isReady = true;
        onShow = [](ScriptedProvider& it) { it.Report(AdState::Showing); };
    }
    void Hide() override {
        Report(AdState::Hidden);
        // Has to follow the report, since reporting Hidden clears isReady; otherwise the banner
        // would not be ready to return after the full-screen ad.
        isReady = true;
    }
};
// Has no onShow, so a show stays open until the test reports Showing and Finished itself.
struct InterstitialSource : ScriptedProvider {
    InterstitialSource() { isReady = true; }
    std::shared_ptr<IAdResult> MakeResult(const std::string& placement) override {
        return std::make_shared<InterstitialAdResult>(placement);
    }
};
DESCRIBE(BannerSource, StateEventBase, IHideableAdProvider) {
    MARK(AdResultTypeAttribute::For<IBannerAdResult>());
}
DESCRIBE(InterstitialSource, StateEventBase) {
    MARK(AdResultTypeAttribute::For<IInterstitialAdResult>());
}

}  // namespace TestAds

TEST(Advertisements, GiveWayToEachOther) {
    ConfigureAds();
    Core::Initialize();
    auto* ads = Core::GetService<IAdvertisementsService>();
    auto* banner = ads->GetBannerController();
    auto* interstitial = ads->GetInterstitialController();
    ASSERT_TRUE(banner && interstitial && ads->GetRewardedController());

    std::vector<std::string> heard;
    // Reads the banner's state at the moment of the event, which proves the order: the banner is
    // hidden before "covered" is told and is back before "free". The exception must stop neither
    // the ad nor its result callback.
    ads->FullscreenAdShown.Subscribe([&](bool isShown) {
        heard.push_back(std::string(isShown ? "covered, banner " : "free, banner ") + engine::NameOf(banner->State()));
        throw std::runtime_error("stays without consequences");
    });
    banner->Show("menu");
    RunFrames(3);
    EXPECT_EQ(banner->State(), AdState::Showing);
    interstitial->Show([&](IInterstitialAdResult& result) { heard.push_back(result.Placement); }, "break");
    RunFrames(3);
    // The service made this provider from its type, so the test can reach the instance only
    // through the controller.
    auto source = std::dynamic_pointer_cast<ScriptedProvider>(interstitial->CurrentProvider());
    ASSERT_TRUE(source);
    source->Report(AdState::Showing);
    source->Report(AdState::Finished);
    // No frames run after the two reports, so the whole sequence happens within them, with the
    // caller's result last.
    EXPECT_THAT(heard, ElementsAre("covered, banner Hidden", "free, banner Showing", "break"));
}

TEST(Advertisements, StartWithTheirFirstUse) {
    ConfigureAds();
    AdvertisementsService ads;
    // Core is not started here; asking for a controller is what initializes the service, so this
    // line must precede the check of IsInitialized.
    EXPECT_TRUE(ads.GetRewardedController());
    EXPECT_TRUE(ads.IsInitialized());
    EXPECT_FALSE(ads.GetAdUnitController(engine::Types::Of<IAdResult>()));
}

TEST(Advertisements, StopStartingAtAUnitWithoutSettings) {
    // The list names just the banner: its controller is made, the start then ends at a unit
    // without settings, and the service stays uninitialized with no rewarded controller.
    ConfigureAds(R"("adUnitConfigs":[{"adUnitResultType":"IBannerAdResult"}])");
    Core::Initialize();
    auto* ads = Core::GetService<IAdvertisementsService>();
    EXPECT_FALSE(ads->IsInitialized());
    EXPECT_TRUE(ads->GetBannerController());
    EXPECT_FALSE(ads->GetRewardedController());
}
