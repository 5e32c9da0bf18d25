/*
 * Drives the providers that put cross promotion ads behind the common advertisement states.
 * OfferAd sets which ad a unit has, null for none; the test then calls the provider, raises the
 * ad's events itself and compares the states or the calls the ad has noted. Events from another
 * thread take effect only once frames run, while those raised on the test's own thread count at
 * once. The last test goes through the whole advertisements service instead.
 */
#include "sdk/crosspromo/provider/CrossPromoProviders.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "ScriptedAd.h"
#include "engine/device/Device.h"
#include "sdk/crosspromo/provider/MoreGamesController.h"
#include "sdk/crosspromo/views/Rewarded.h"
#include "sdk/crosspromo/waterfall/NetworkHandler.h"
#include "tests/sdk/crosspromo/core/Neighbours.h"
#include "tests/support/OfferedAd.h"

using namespace Quorvane::Advertisements;
using namespace Quorvane::Advertisements::CrossPromoProvider;
using Quorvane::CrossPromo::AdUnit;
using Quorvane::CrossPromo::DisplayedAdInfo;
using Quorvane::CrossPromo::IAdInfo;
using testing::ElementsAre;

namespace {

// A real Rewarded whose Show does nothing, so the test alone decides when it closes and with which
// result.
struct Video : Quorvane::CrossPromo::Rewarded {
    Video() : Rewarded("", "", "", {}) {}
    void Show() override {}
};

/// Notes the provider's states.
template <class Provider>
struct Watched : Provider {
    std::vector<AdState> states;

    Watched() {
        // The subscription points at this very object, so it must stay where it was made and not
        // be copied.
        this->StateChanged.Subscribe([this](AdState state) { states.push_back(state); });
    }
    std::vector<AdState> Take() { return std::exchange(states, {}); }
};

}  // namespace

TEST(CrossPromoProvider, WaitsForAnAdAndTellsHowItWent) {
    Scripted::StartCrossPromo();
    const auto ad = std::make_shared<ScriptedAd>();
    Watched<CrossPromoInterstitialProvider> provider;
    OfferAd(AdUnit::Interstitial, nullptr);
    provider.Prepare("break");
    // A second Prepare during the wait reports Preparing again but starts no second wait: a single
    // Ready follows within 0.6 s of the offer.
    provider.Prepare("break");
    RunFor(3);
    OfferAd(AdUnit::Interstitial, ad);
    RunFor(0.6);
    EXPECT_THAT(provider.Take(), ElementsAre(AdState::Preparing, AdState::Preparing, AdState::Ready)) << "one wait";

    provider.AddTrackingParameter("why", "first");
    // The same key again replaces the value, and the ad gets the parameter before it is shown.
    provider.AddTrackingParameter("why", "second");
    provider.Show("break");
    EXPECT_THAT(ad->heard, ElementsAre("why=second", "show"));
    // The page reports on a thread of its own.
    engine::Workers::Post([ad] {
        // The second Clicked comes after Hidden and must change nothing, so the states below hold
        // one Clicked and end with Finished.
        for (auto* event : {&ad->Shown, &ad->Clicked, &ad->Hidden, &ad->Clicked}) event->Raise();
    });
    engine::Workers::WaitIdle();
    // The worker has finished, but the provider still stands at WillShow, because the events wait
    // for the main thread's next frames.
    EXPECT_THAT(provider.Take(), ElementsAre(AdState::WillShow));
    RunFrames(2);
    EXPECT_THAT(provider.Take(), ElementsAre(AdState::Showing, AdState::Clicked, AdState::Finished));
    const auto result = provider.CurrentResult();
    EXPECT_TRUE(result->WasSuccess && result->WasClicked && result->Placement == "break");
}

TEST(CrossPromoProvider, EveryPreparationHasAnOutcome) {
    Scripted::StartCrossPromo();
    const auto ad = std::make_shared<ScriptedAd>();
    CrossPromoInterstitialProvider provider;
    // The provider is kept for both passes. The first prepares anew from Ready, the second from
    // ShowFailed; each time the old state must give way to Preparing and then to a new Ready.
    for (const bool hasFailed : {false, true}) {
        OfferAd(AdUnit::Interstitial, ad);
        provider.Prepare("break");
        EXPECT_EQ(provider.State(), AdState::Ready);
        if (hasFailed) {
            provider.Show("break");
            // The scripted ad raises nothing by itself when it is shown, so the test has to report
            // the failure.
            ad->ShowFailed.Raise();
            EXPECT_EQ(provider.State(), AdState::ShowFailed);
        }
        OfferAd(AdUnit::Interstitial, nullptr);
        provider.Prepare("break");
        RunFor(1);
        EXPECT_EQ(provider.State(), AdState::Preparing);
        OfferAd(AdUnit::Interstitial, ad);
        RunFor(0.6);
        EXPECT_EQ(provider.State(), AdState::Ready);
    }
}

TEST(CrossPromoProvider, ABannerIsShownOnlyWithAnAdAndHiddenAlsoTooEarly) {
    Scripted::StartCrossPromo();
    CrossPromoBannerProvider provider;
    OfferAd(AdUnit::Banner, nullptr);
    provider.Show("menu");
    EXPECT_EQ(provider.State(), AdState::ShowFailed);
    EXPECT_FALSE(provider.CurrentResult()->WasSuccess);

    const auto ad = std::make_shared<ScriptedAd>();
    OfferAd(AdUnit::Banner, ad);
    provider.Show("menu");
    // The banner counts as Showing as soon as it is asked to show, before the ad has raised Shown.
    EXPECT_EQ(provider.State(), AdState::Showing);
    provider.Hide();
    // The ad appears only after Hide was called, so it is told to hide once more; otherwise it
    // would stay on the screen. The next Show cancels that wish, which is why the last entry is
    // "show" again.
    ad->Shown.Raise();
    EXPECT_THAT(ad->heard, ElementsAre("show", "hide", "hide"));
    provider.Show("menu");
    ad->Shown.Raise();
    EXPECT_EQ(ad->heard.back(), "show");
}

TEST(CrossPromoProvider, ABannerLeavesTheScreenWhenNoOtherFollows) {
    Scripted::StartCrossPromo();
    CrossPromoBannerProvider provider;
    const auto ad = std::make_shared<ScriptedAd>();
    const auto show = [&](std::shared_ptr<ScriptedAd> next) {
        OfferAd(AdUnit::Banner, next);
        provider.Show("menu");
    };
    show(ad);
    // Asking for a banner when none is on offer takes the old one off the screen.
    show(nullptr);
    EXPECT_THAT(ad->heard, ElementsAre("show", "hide"));
    show(ad);
    provider.Destroy();
    EXPECT_EQ(provider.State(), AdState::Hidden) << "or no other could be shown";
    show(ad);
    provider.Deinitialize();
    EXPECT_EQ(ad->heard.back(), "hide");
}

TEST(CrossPromoProvider, AVideoPaysWhenItWasWatched) {
    Scripted::StartCrossPromo();
    CrossPromoRewardedProvider provider;
    for (const bool isWatched : {true, false}) {
        const auto ad = std::make_shared<Video>();
        OfferAd(AdUnit::Rewarded, ad);
        provider.Show("coins");
        // Closing the video ends in Finished either way; only WasRewarded tells whether it was
        // watched to pay out.
        ad->HideWithResult(isWatched);
        RunFrames(3);
        EXPECT_EQ(provider.State(), AdState::Finished);
        EXPECT_EQ(dynamic_cast<IRewardedAdResult&>(*provider.CurrentResult()).WasRewarded, isWatched);
    }
}

TEST(CrossPromoProvider, KnowsAdsOfTheOfflineQueue) {
    Scripted::StartCrossPromo();
    const auto ad = std::make_shared<ScriptedAd>();
    OfferAd(AdUnit::Interstitial, ad);
    OfferAd(AdUnit::MoreGames, ad);
    CrossPromoInterstitialProvider interstitial;
    CrossPromoMoreGamesProvider page;
    EXPECT_FALSE(interstitial.IsOfflineFill());
    engine::Device::facts.network = engine::Network::None;
    // Nothing has been prepared yet, so the answer follows from the network alone; once an ad is
    // prepared, its own placement decides.
    EXPECT_TRUE(interstitial.IsOfflineFill()) << "what it would show";
    EXPECT_FALSE(page.IsOfflineFill());
    engine::Device::facts.network = engine::Network::Local;
    interstitial.Prepare("break");
    page.Prepare("break");
    EXPECT_FALSE(interstitial.IsOfflineFill());
    // The ad builds its info afresh on each call, so the provider sees the new placement without
    // another Prepare.
    ad->placement = "offline";
    EXPECT_TRUE(interstitial.IsOfflineFill());
    EXPECT_FALSE(page.IsOfflineFill()) << "it has no queue";
}

TEST(MoreGamesUnit, ShowsThePageThroughTheAdvertisements) {
    // Without StartCrossPromo the test does its own setup: it has the privacy modules ignored,
    // names the main thread and provides the configuration, all ahead of the first service
    // request.
    for (const engine::Type* type : engine::Types::All())
        if (type->module.starts_with("sdk_privacy_"))
            Quorvane::Utility::ReflectionUtility::TryRegisterIgnoredAssembly(type->module);
    Quorvane::Utility::ThreadUtility::SetMainThreadId();
    engine::Resources::Provide("Core/config.json", R"({"CrossPromo": {"waterfallsSource": "Scripted.Source"}})");
    auto* ads = Core::GetService<IAdvertisementsService>();
    ASSERT_TRUE(ads);
    using Extensions = Quorvane::CrossPromo::AdvertisementsProvider::MoreGamesAdvertisementServiceExtensions;
    auto* unit = Extensions::GetCrossPromoMoreGamesController(*ads);
    ASSERT_TRUE(unit);

    const auto ad = std::make_shared<ScriptedAd>();
    OfferAd(AdUnit::MoreGames, ad);
    RunFor(1);
    EXPECT_TRUE(unit->IsReady());
    std::string shown;
    // On failure the error text is kept instead of the placement, so a failed comparison shows the
    // reason. The callback writes to a local variable, which has to outlive the showing.
    unit->Show([&](auto& result) { shown = result.WasSuccess ? result.Placement : result.ErrorDescription; }, "menu");
    RunFrames(3);
    ad->Shown.Raise();
    ad->Hidden.Raise();
    EXPECT_EQ(shown, "menu");
}
