/*
 * Checks the static TQSDK facade against advertisements whose selector and video provider are
 * scripted, with a reports service that only records. The fixture's constructor configures the ad
 * units and initializes Core before each test body. The tests then raise events on the unit
 * controllers or call the facade, and look at what comes out: events heard, shows counted by the
 * provider, lines kept by the reports, or Java calls in the journal.
 */
#include "sdk/ads/legacy/TQSDK.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/core/Journal.h"
#include "engine/core/World.h"
#include "engine/storage/SettingsStore.h"
#include "engine/text/Format.h"
#include "sdk/ads/core/AdResultTypeAttribute.h"
#include "sdk/ads/core/IAdvertisementsService.h"
#include "sdk/foundation/config/ReflectionUtility.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/foundation/core/CoreService.h"
#include "sdk/foundation/core/ServiceAttributes.h"
#include "sdk/privacy_analytics/business_logic/IBusinessLogicService.h"
#include "tests/sdk/ads/core/ScriptedAds.h"

#pragma GCC diagnostic ignored "-Wdeprecated-declarations"  // older games still call them

using namespace engine;
using namespace Quorvane::Advertisements;
using Halvorn::DozirIzurav::TQSDK;
using testing::ElementsAre;
using testing::IsEmpty;

namespace TestFacade {

struct Selector : ScriptedSelector {};

/// Has no video until it is asked to load one.
struct Videos : ScriptedProvider {
    Videos() {
        // Ready is reported from within the preparation itself, so no frame has to run between
        // asking for a video and having one.
        onPrepare = [](ScriptedProvider& it) { it.Report(AdState::Ready); };
    }
};

// Keeps one line for each custom impression, for example "admob immersive 2.5", and drops
// purchases.
class Reports : public Quorvane::CoreService<Quorvane::BusinessLogic::IBusinessLogicService> {
public:
    std::vector<std::string> ads;

    void TrackCustomAdImpression(const IAdImpressionInfo& ad) override {
        ads.push_back(Format("{0} {1} {2}", ad.AdNetwork(), ad.Placement(), ad.Revenue()));
    }
    void TrackCustomPurchase(double, const std::string&, const std::string&) override {}

protected:
    void OnInitialize() override {}
    void OnDeinitialize() override {}
};

DESCRIBE_AS("Quorvane.Advertisements.Selectors.PatternSelector", Selector, ISelector) {}
DESCRIBE(Videos, StateEventBase) {
    // Ties the provider to rewarded results, which is why the fixture finds it under
    // RewardedController.
    MARK(AdResultTypeAttribute::For<IRewardedAdResult>());
}
DESCRIBE(Reports, Quorvane::BusinessLogic::IBusinessLogicService) {
    MARK(Quorvane::RequiredServicesAttribute());
}

}  // namespace TestFacade

namespace {

class Facade : public testing::Test {
protected:
    Facade() { StartCore(); }

    /// With the advertisements and the reports as the only services behind the facade.
    static void StartCore() {
        // The ignored names and the configuration have to be in place before Core::Initialize,
        // which works from both.
        for (const char* name : {"advertising_id", "analytics", "app_events", "attribution", "business_logic",
                                 "consent", "crash_reporting", "messaging", "remote_config", "social_network"})
            Quorvane::Utility::ReflectionUtility::TryRegisterIgnoredAssembly(std::string("sdk_privacy_analytics_") +
                                                                             name);
        // The rewarded unit does not prepare by itself, so a video that is ready was asked for by
        // the facade.
        ConfigureAds(R"("adUnitConfigs":[{"adUnitResultType":"IBannerAdResult"},
            {"adUnitResultType":"IInterstitialAdResult"},{"adUnitResultType":"IRewardedAdResult","autoPrepare":false}])");
        Core::Initialize();
    }
    static ScriptedProvider& Videos() {
        // Looked up anew on each call, because StartCore after a restart brings a new provider
        // whose count of shows begins at 0. The cast throws if the first provider is of another
        // type.
        return dynamic_cast<ScriptedProvider&>(*TQSDK::RewardedController()->Providers().front());
    }
};

}  // namespace

TEST_F(Facade, PassesEachEventOfTheUnitsOnOnce) {
    std::vector<std::string> heard;
    const auto note = [&](const char* what) { return [&heard, what] { heard.push_back(what); }; };
    TQSDK::VideoSuccessEvent.Subscribe(note("paid"));
    TQSDK::VideoCancelEvent.Subscribe(note("closed early"));
    TQSDK::VideoFailEvent.Subscribe(note("no video"));
    TQSDK::VideoDisplayEvent.Subscribe(note("video"));
    TQSDK::InterstitialCloseEvent.Subscribe(note("closed"));
    TQSDK::BannerDisplayEvent.Subscribe(note("banner"));
    // The handlers are there before the start, and Core is then taken down and brought up once
    // more. StartTQSDK is not repeated, so the facade itself has to follow the new controllers,
    // and a doubled subscription would show as a doubled word in the list.
    TQSDK::StartTQSDK();
    Core::Deinitialize();
    Core::Initialize();

    // Fetched after the second Initialize, since the events have to come from the controllers now
    // in use.
    auto* video = TQSDK::RewardedController();
    video->Showing.Raise();
    // One result passes through three stages: neither flag gives "no video", success alone gives
    // "closed early", and success with reward gives "paid".
    RewardedAdResult result;
    video->Finished.Raise(result);
    result.WasSuccess = true;
    video->Finished.Raise(result);
    result.WasRewarded = true;
    video->Finished.Raise(result);
    EXPECT_THAT(heard, ElementsAre("video", "no video", "closed early", "paid"));

    heard.clear();
    // An interstitial that finished without success raises no close event, while a banner whose
    // show failed still raises the display event.
    InterstitialAdResult failed;
    TQSDK::InterstitialController()->Finished.Raise(failed);
    TQSDK::BannerController()->ShowFailed.Raise();
    EXPECT_THAT(heard, ElementsAre("banner"));
}

TEST_F(Facade, ShowsNoAdsOnceTheyAreOff) {
    // The first round turns ads off for the session and the second for good. The second round can
    // show a video again, so the first setting did not outlive the restart; the check after the
    // loop finds that the second one did.
    for (const bool forGood : {false, true}) {
        SCOPED_TRACE(forGood);
        TQSDK::StartTQSDK();
        // Asking is enough to load: nothing has prepared the unit before this call.
        EXPECT_TRUE(TQSDK::IsRewardedReady("coins", false));
        TQSDK::ShowRewarded("coins");
        RunFrames(3);
        EXPECT_EQ(Videos().shows, 1);
        // With the show ended, the unchanged count further down comes from DisableAds and not from
        // a video still on the screen.
        Videos().Report(AdState::Finished);
        RunFrames(3);

        TQSDK::DisableAds(forGood);
        EXPECT_TRUE(TQSDK::IsRewardedReady("coins", false)) << "still loads";
        TQSDK::ShowRewarded("coins");
        RunFrames(3);
        EXPECT_EQ(Videos().shows, 1);
        World::Restart();
        StartCore();
    }
    TQSDK::StartTQSDK();
    TQSDK::ShowRewarded("coins");
    RunFrames(3);
    EXPECT_EQ(Videos().shows, 0);
}

TEST_F(Facade, ReportsWhatAnAdInTheWorldHasEarned) {
    const auto* reports = Core::GetService<TestFacade::Reports>();
    // An ad that earned nothing leaves no report. Amounts are given in millionths: 2'500'000 is
    // reported as 2.5.
    TQSDK::TrackImmersiveAd(0);
    EXPECT_THAT(reports->ads, IsEmpty());
    TQSDK::TrackImmersiveAd(2'500'000);
    EXPECT_THAT(reports->ads, ElementsAre("admob immersive 2.5"));
}

TEST_F(Facade, AnswersOlderGamesWithoutTheServicesBehindIt) {
    // These calls have fixed answers when no service stands behind them: conversion data counts as
    // present and the consent task is already done, but a parameter cannot be made up and throws.
    EXPECT_TRUE(TQSDK::HasConversionData());
    EXPECT_TRUE(TQSDK::ShowConsent().IsDone());
    EXPECT_THROW(TQSDK::GetParameter("speed"), std::logic_error);
    TQSDK::ShowWifiSettings();
    // Reads the whole journal from its beginning, so it searches for the one call instead of
    // comparing the list.
    const auto calls = Journal::Since(0, {Journal::Kind::Java});
    EXPECT_TRUE(std::ranges::any_of(
        calls, [](const auto& call) { return call.text.find("HostActivity.startActivity") != std::string::npos; }));
}
