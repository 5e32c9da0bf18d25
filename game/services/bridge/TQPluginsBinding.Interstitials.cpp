/*
 * Decides when an interstitial may come, shows it and restores the game afterwards; it also shows
 * and hides the banner. TryShowInterstitialAd counts the attempt and checks the pacing, then
 * ShowInterstitialAd takes the ad unit or else the in-house promotion. PrepareBeforeInterstitial
 * mutes the sound and sets wasShowedInterstitial, without which the outcome handlers do nothing. A
 * failure or the close clears that flag and brings the sound back. Counter and time of the pacing
 * are shared by all these steps.
 */
#include "game/services/bridge/TQPluginsBinding.h"
#include "engine/audio/Audio.h"
#include "engine/core/Clock.h"
#include "engine/device/Device.h"
#include "game/core/edition/MultiProjectTypeConfig.h"
#include "game/core/flow/GameManager.h"
#include "game/core/ui/BackButtonHandler.h"
#include "game/core/ui/BannerController.h"
#include "game/services/bridge/DebugController.h"
#include "game/services/bridge/EventManager.h"
#include "game/services/promotion/DisplayAppController.h"
#include "game/services/promotion/DisplayAppPanel.h"

using namespace engine;
using Utils::RemoteValue;

static constexpr const char* Placement = "GAME";

void TQPluginsBinding::ReadInterstitialValues() {
    // The first session keeps the present value as its default; later ones have no free games
    // unless the configuration grants them.
    END_AD_FREE_GAMES = GameManager::SessionCounter() == 1
                            ? RemoteValue::GetParameter("_GAME_END_AD_FREE_GAMES", END_AD_FREE_GAMES)
                            : RemoteValue::GetParameter("_GAME_END_AD_FREE_GAMES_NEXT_SESSIONS", 0);
    END_AD_INTERVAL = RemoteValue::GetParameter("_GAME_END_AD_INTERVAL", END_AD_INTERVAL);
    END_AD_TIME_INTERVAL = RemoteValue::GetParameter("_GAME_END_AD_TIME_INTERVAL", END_AD_TIME_INTERVAL);
    interstitialIntervalDependencyAND =
        RemoteValue::GetParameter("_GAME_INTERSTITIAL_INTERVAL_DEPENDENCY", "AND", END_AD_DEPENDENCY) == "AND";
    END_AD_BLOCK_BANNER = RemoteValue::GetParameter("_GAME_INTERSTITIAL_BLOCK_BANNER", END_AD_BLOCK_BANNER);
    // Can end the free phase but not bring it back, so reading the values again later doesn't
    // restart it.
    if (itsFreeOfInterstitials) itsFreeOfInterstitials = END_AD_FREE_GAMES > 0;
    // The delay at the start is set up once; repeating it with later values would push the first
    // ad back again.
    if (!isInterstitialsInited) {
        isInterstitialsInited = true;
        END_AD_START_TIME_INTERVAL =
            RemoteValue::GetParameter("_GAME_END_AD_START_TIME_INTERVAL", END_AD_START_TIME_INTERVAL);
        if (END_AD_START_TIME_INTERVAL >= 0.5f) {
            interstitialIntervalShowCounter = 0;
            interstitialIntervalShowTime = Clock::RealTime() + END_AD_START_TIME_INTERVAL;
        }
    }
    RV_FREE_REWARD_INTERVAL = RemoteValue::GetParameter("_GAME_RV_FREE_REWARD_INTERVAL_KEY", RV_FREE_REWARD_INTERVAL);
}

// Pacing

bool TQPluginsBinding::CanShowInterstitial(bool canShowNext) const {
    // canShowNext counts one step ahead: with an interval of 3 and a counter of 2 the count is
    // already enough.
    const bool countOK = interstitialIntervalShowCounter + int(canShowNext) >= END_AD_INTERVAL;
    const bool timeOK = Clock::RealTime() >= interstitialIntervalShowTime;
    return interstitialIntervalDependencyAND ? countOK && timeOK : countOK || timeOK;
}

void TQPluginsBinding::ResetInterstitial(bool counter, bool time) {
    if (counter) interstitialIntervalShowCounter = 0;
    if (time) interstitialIntervalShowTime = Clock::RealTime() + END_AD_TIME_INTERVAL;
}

// Lifts the counter above the interval so that the count passes. Unless the time is reset too, a
// pacing that needs both still waits for it.
void TQPluginsBinding::ForceInterstitialOnNextShow(bool resetAlsoTime) {
    interstitialIntervalShowCounter = END_AD_INTERVAL + 1;
    if (resetAlsoTime) interstitialIntervalShowTime = 0;
}

bool TQPluginsBinding::CanTryShowInterstitialAd() {
    if (!IsInitialized || disableAllAds || isInReview) return false;
    // Adds the one that TryShowInterstitialAd will add, so both agree on the free games: with 2 of
    // them, counters 0 and 1 are refused here.
    if (itsFreeOfInterstitials && END_AD_FREE_GAMES >= interstitialIntervalShowCounter + 1) return false;
    if (!DebugController::AllowsAds() || !CanShowInterstitial(false)) return false;
    return IsInterstitialReady() || DisplayAppPanel::CanShowAnyInterstitial();
}

bool TQPluginsBinding::TryShowInterstitialAd(bool force) {
    if (disableAllAds || isInReview || (!force && !showInterstitialAd)) return false;
    // The request is used up even if no ad follows. A call without request or force returned above
    // and isn't counted.
    showInterstitialAd = false;
    ++interstitialIntervalShowCounter;
    if (itsFreeOfInterstitials) {
        // With 2 free games and a counter from 0, the first two calls end here. The third ends the
        // free phase and forces the count, so that the interval needn't be gone through as well.
        if (END_AD_FREE_GAMES >= interstitialIntervalShowCounter) return false;
        itsFreeOfInterstitials = false;
        ForceInterstitialOnNextShow(false);
    }
    return CanShowInterstitial(false) && ShowInterstitialAd(true);
}

bool TQPluginsBinding::IsInterstitialReady() {
    Interstitial* unit = IsInitialized ? InterstitialController() : nullptr;
    if (!unit) return false;
    // Asking has a side effect: a unit that isn't ready is told to prepare, then asked once more.
    if (!unit->IsReady()) unit->Prepare(Placement);
    return unit->IsReady();
}

// Showing

bool TQPluginsBinding::ShowInterstitialAd(bool showWaitingScreen) {
    if (disableAllAds || !IsInitialized || isInReview || !DebugController::AllowsAds()) return false;
    // Logs the attempt, before it is known whether there is an ad; INT_AD_FAILED follows if
    // neither source has one.
    EventManager::LogInterstitialAdEvent(EventManager::EventType::INT_AD_SHOW);
    if (IsInterstitialReady()) {
        // Must come before Show, since an outcome reported before the flag is set would be ignored
        // and the sound would stay off.
        PrepareBeforeInterstitial(showWaitingScreen);
        InterstitialController()->Show(Placement);
        return true;
    }
    if (DisplayAppController::TryShowInterstitial()) {
        PrepareBeforeInterstitial(showWaitingScreen);
        return true;
    }
    EventManager::LogInterstitialAdEvent(EventManager::EventType::INT_AD_FAILED);
    return false;
}

void TQPluginsBinding::PrepareBeforeInterstitial(bool showWaitingScreen) {
    InterstitialWaitingFlowStartEvent.Raise();
    // Clears a waiting screen left from an earlier ad; with its flag still set, the new one would
    // not start.
    HideInterstitialWaitingScreen();
    if (showWaitingScreen) ShowInterstitialWaitingScreen();
    wasShowedInterstitial = true;
    // The pacing starts over here already, so an ad that fails later has used up its turn as well.
    ResetInterstitial(true, true);
    Audio::masterVolume = 0;
}

static constexpr const char* WaitingRoutine = "InterstitialWaitingScreen";

void TQPluginsBinding::ShowInterstitialWaitingScreen() {
    if (BackButtonHandler::IsWaitingScreen || isInterstitialWaitingScreen || !Device::IsOnline() ||
        !RemoteValue::GetParameter("_GAME_INTERSTITIAL_WAITING_SCREEN", false))
        return;
    isInterstitialWaitingScreen = true;
    StartRoutine(InterstitialWaitingScreen(), WaitingRoutine);
}

// Bounds the wait: if no outcome has taken the screen down after five seconds, it goes by itself
// and the input is free again.
Routine TQPluginsBinding::InterstitialWaitingScreen() {
    if (blockInputForInterstitial) blockInputForInterstitial->SetActive(true);
    ShowWaitingScreen();
    co_await RealSeconds(5);
    HideInterstitialWaitingScreen();
}

void TQPluginsBinding::HideInterstitialWaitingScreen() {
    // Without this check a call from an outcome handler could take down a waiting screen that
    // something else put up.
    if (!isInterstitialWaitingScreen) return;
    isInterstitialWaitingScreen = false;
    StopRoutine(WaitingRoutine);
    if (blockInputForInterstitial) blockInputForInterstitial->SetActive(false);
    HideWaitingScreen();
}

// Outcomes

static void HideAdBreakBoard() {
    if (auto* boards = BoardManager::Instance()) boards->HideAdBreakBoard();
}

void TQPluginsBinding::InterstitialClick() {
    if (!wasShowedInterstitial) return;
    HideInterstitialWaitingScreen();
    ResetInterstitial(true, true);
}

// The sound stays off and the flag stays set, because the ad is now on screen and its close is
// still to come.
void TQPluginsBinding::InterstitialShowSuccessful() {
    if (!wasShowedInterstitial) return;
    InterstitialWaitingFlowStopEvent.Raise();
    HideAdBreakBoard();
    Audio::masterVolume = 0;
    HideInterstitialWaitingScreen();
    ResetInterstitial(true, true);
}

void TQPluginsBinding::InterstitialShowFail() {
    if (!wasShowedInterstitial) return;
    InterstitialWaitingFlowStopEvent.Raise();
    HideAdBreakBoard();
    Audio::masterVolume = 1;
    HideInterstitialWaitingScreen();
    // Cleared so that a close reported after the failure is ignored and doesn't count as an ad
    // shown.
    wasShowedInterstitial = false;
    EventManager::LogInterstitialAdEvent(EventManager::EventType::INT_AD_FAILED);
}

void TQPluginsBinding::InterstitialFinished(Quorvane::Advertisements::IInterstitialAdResult& result) {
    CloseInterstitial(result.WasSuccess);
}

void TQPluginsBinding::CloseInterstitial(bool isSuccess) {
    if (!wasShowedInterstitial) return;
    Audio::masterVolume = 1;
    HideInterstitialWaitingScreen();
    wasShowedInterstitial = false;
    // Starts the interval anew from the close, so the time spent in the ad doesn't count towards
    // the next one.
    ResetInterstitial(true, true);
    // The first close lifts the block on the banner, whatever the result; the refresh is needed
    // because ShowBanner may have refused until now.
    if (!interstitialShownAtLeastOnce) {
        interstitialShownAtLeastOnce = true;
        auto* banner = BannerController::Instance();
        if (END_AD_BLOCK_BANNER && banner) banner->RefreshBanner();
    }
    if (isSuccess) EventManager::LogInterstitialAdEvent(EventManager::EventType::INT_AD_SUCCESS);
}

// The banner

bool TQPluginsBinding::ShowBanner() {
    if (MultiProject::MultiProjectTypeConfig::ItsChineseBuild()) return false;
    // During a review the banner needn't wait for an interstitial, since none is shown then.
    if (END_AD_BLOCK_BANNER && !interstitialShownAtLeastOnce && !isInReview) return false;
    Banner* unit = disableAllAds || !IsInitialized ? nullptr : BannerServiceController();
    if (!unit || !unit->IsReady() || !DebugController::AllowsAds()) return false;
    // A banner already on screen is left as it is and still counts as success.
    if (!unit->IsShowing()) unit->Show();
    return true;
}

void TQPluginsBinding::HideBanner() {
    if (!IsInitialized) return;
    if (Banner* unit = BannerServiceController()) unit->Hide();
    // Raised even when there is no banner unit, so listeners must not take it as proof that one
    // was visible.
    BannerHideEvent.Raise();
}
