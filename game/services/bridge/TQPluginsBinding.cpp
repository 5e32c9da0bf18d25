/*
 * Brings the SDK up and ties each new bridge to the ad units and the remote configuration. OnStart
 * runs StartUp, which picks one of three ways according to what already runs; all lead to
 * InitalizeAds, which subscribes the handlers, and then to the configuration fetch, whose end
 * reads the values and raises InitializationEvent. IsInitialized is static and outlives the
 * bridge, so a bridge made by a later scene load has to subscribe afresh, and OnDestroy takes its
 * handlers off again through ForgetAds.
 */
#include "game/services/bridge/TQPluginsBinding.h"

#include <algorithm>
#include <array>

#include "engine/audio/Audio.h"
#include "engine/device/Device.h"
#include "engine/storage/SettingsStore.h"
#include "engine/text/Parse.h"
#include "game/core/edition/ProjectTypeHelper.h"
#include "game/core/flow/GameManager.h"
#include "game/core/ui/BackButtonHandler.h"
#include "game/services/promotion/DisplayAppController.h"
#include "sdk/ads/core/IAdvertisementsService.h"
#include "sdk/foundation/core/Core.h"

using namespace engine;
using namespace Quorvane::Advertisements;
using Utils::RemoteValue;

// PlayVideo hands the name of the bonus to the ad unit, so renaming a member changes the placement
// that is asked for.
ENUM(TQPluginsBinding::BonusType, none, result_page, upgrade_engine, upgrade_boost, upgrade_bonus, offline_earnings,
     try_car, live_ops_result, live_ops_unlocked, try_level, mystery_box, unlock_level, unlock_car, chunk_picker,
     tablet_chunk, fortune_Wheel, coins_store, specialHit, more_income, more_games, gems_store, game_revive);

TQPluginsBinding* TQPluginsBinding::Instance() {
    auto* bridge = SceneSingleton::Instance();
    // Callers still get the null and have to check it, as ShowVideo does.
    if (!bridge) Log::Error("[Dunmir] TQPluginsBinding not found!");
    return bridge;
}

void TQPluginsBinding::OnCreate() {
    SceneSingleton::OnCreate();
    if (ProjectTypeHelper::Is(ProjectTypeHelper::DeliveryGroup)) END_AD_BLOCK_BANNER = false;
    // The flag is static: a bridge destroyed behind its waiting screen leaves it true, and the new
    // scene would start with it.
    BackButtonHandler::IsWaitingScreen = false;
    if (blockInputForInterstitial) blockInputForInterstitial->SetActive(false);
}

void TQPluginsBinding::OnStart() {
    if (auto* game = GameManager::Instance())
        game->OnGameplayStart.Subscribe(this, &TQPluginsBinding::HandleGameplayStart);
    StartRoutine(StartUp());
}

Routine TQPluginsBinding::StartUp() {
    const bool isRunning = Core::IsInitialized();  // the first use may start it
    // Done on all three ways below, because a later restart of the SDK reports here too and must
    // reach FollowRestart.
    Core::InitializationSucceeded.Subscribe(this, &TQPluginsBinding::StartTQSDK);
    // Three cases: an earlier bridge has done the start, so this one only needs to listen; the SDK
    // runs but no bridge has followed it up; or nothing runs yet and StartTQSDK comes with the
    // event.
    if (IsInitialized) {
        InitalizeAds();
        co_await EndOfFrame();  // the new scene's components listen by then
        InitializeRemoteConfigService();
        const Interstitial* ad = InterstitialController();
        if (!ad || !ad->IsShowing()) CloseInterstitial(false);  // it ended while no bridge listened
    } else if (isRunning) {
        StartTQSDK();
    } else {
        Core::Initialize();
    }
}

void TQPluginsBinding::StartTQSDK() {
    // With IsInitialized already set, a further success event means that the SDK has started
    // again.
    if (IsInitialized) return FollowRestart();
    // Handlers go on before the flag is set, so whoever sees IsInitialized finds this bridge
    // listening.
    InitalizeAds();
    IsInitialized = true;
    InitializeRemoteConfigService();
}

/// The ad units are new ones, and the ad that the old ones were showing will never report its end.
void TQPluginsBinding::FollowRestart() {
    // DisplayAppController's events are the same ones after a restart, so the old subscriptions go
    // before InitalizeAds makes them again.
    ForgetAds();
    InitalizeAds();
    // Stopped before the video is failed. Left running, the routine would find bonusType none, use
    // up its patience and start a promotion video that nobody waits for.
    StopRoutine("PlayVideo");
    // Does nothing when no video is under way; otherwise the waiting screen gets its refusal.
    VideoWatchingFailed();
    CloseInterstitial(false);
}

void TQPluginsBinding::OnDestroy() {
    WakeGame();  // the video's outcome will find another bridge
    if (IsInitialized) ForgetAds();
}

void TQPluginsBinding::HandleGameplayStart() {
    Audio::masterVolume = 1;
}

// Ad units

template <class Unit, class Result>
static Unit* FindUnit() {
    // Asks for the service only once Core is up. A unit of another type than the one wanted comes
    // out of the dynamic_cast as null, just like a missing one.
    auto* ads = Core::IsInitialized() ? Core::GetService<IAdvertisementsService>() : nullptr;
    return ads ? dynamic_cast<Unit*>(ads->GetAdUnitController<Result>()) : nullptr;
}
IBannerController* TQPluginsBinding::BannerServiceController() {
    return FindUnit<Banner, IBannerAdResult>();
}
IInterstitialController* TQPluginsBinding::InterstitialController() {
    return FindUnit<Interstitial, IInterstitialAdResult>();
}
IRewardedController* TQPluginsBinding::RewardedController() {
    return FindUnit<Rewarded, IRewardedAdResult>();
}

void TQPluginsBinding::InitalizeAds() {
    using Self = TQPluginsBinding;
    // Promotion ads share handlers with the ad units, except that their closing has its own. They
    // are subscribed even when a unit below is null.
    DisplayAppController::InterstitialClickEvent.Subscribe(this, &Self::InterstitialClick);
    DisplayAppController::InterstitialCloseEvent.Subscribe(this, &Self::DisplayAppControllerInterstitialClose);
    DisplayAppController::InterstitialDisplayEvent.Subscribe(this, &Self::InterstitialShowSuccessful);
    DisplayAppController::VideoCloseEvent.Subscribe(this, &Self::DisplayAppControllerVideoWatchedWithSuccess);
    if (Interstitial* unit = InterstitialController()) {
        unit->Clicked.Subscribe(this, &Self::InterstitialClick);
        unit->Finished.Subscribe(this, &Self::InterstitialFinished);
        unit->Showing.Subscribe(this, &Self::InterstitialShowSuccessful);
        unit->ShowFailed.Subscribe(this, &Self::InterstitialShowFail);
    }
    if (Rewarded* unit = RewardedController()) {
        unit->Showing.Subscribe(this, &Self::VideoDisplayed);
        unit->Finished.Subscribe(this, &Self::VideoFinished);
    }
    if (Banner* unit = BannerServiceController()) unit->Showing.Subscribe(this, &Self::BannerDisplay);
}

// Mirrors InitalizeAds: a subscription added there needs its counterpart here, or the event keeps
// a handler of a bridge that is gone.
void TQPluginsBinding::ForgetAds() {
    using Self = TQPluginsBinding;
    DisplayAppController::InterstitialClickEvent.Unsubscribe(this, &Self::InterstitialClick);
    DisplayAppController::InterstitialCloseEvent.Unsubscribe(this, &Self::DisplayAppControllerInterstitialClose);
    DisplayAppController::InterstitialDisplayEvent.Unsubscribe(this, &Self::InterstitialShowSuccessful);
    DisplayAppController::VideoCloseEvent.Unsubscribe(this, &Self::DisplayAppControllerVideoWatchedWithSuccess);
    if (Interstitial* unit = InterstitialController()) {
        unit->Clicked.Unsubscribe(this, &Self::InterstitialClick);
        unit->Finished.Unsubscribe(this, &Self::InterstitialFinished);
        unit->Showing.Unsubscribe(this, &Self::InterstitialShowSuccessful);
        unit->ShowFailed.Unsubscribe(this, &Self::InterstitialShowFail);
    }
    if (Rewarded* unit = RewardedController()) {
        unit->Showing.Unsubscribe(this, &Self::VideoDisplayed);
        unit->Finished.Unsubscribe(this, &Self::VideoFinished);
    }
    if (Banner* unit = BannerServiceController()) unit->Showing.Unsubscribe(this, &Self::BannerDisplay);
}

// Remote configuration and version

void TQPluginsBinding::InitializeRemoteConfigService() {
    // Subscribed before the fetch begins, so that a quick answer is not missed. Success and
    // failure share one handler: the game goes on with what values it has.
    RemoteValue::RemoteConfigLoadingSucceeded.Subscribe(this, &TQPluginsBinding::InitializationEventHandler);
    RemoteValue::RemoteConfigLoadingFailed.Subscribe(this, &TQPluginsBinding::InitializationEventHandler);
    RemoteValue::InitializeAndFetch(false);
}

void TQPluginsBinding::InitializationEventHandler() {
    // Both reads come before the event, so its listeners find the new values in place.
    ReadInterstitialValues();
    ReadVersionValues();
    InitializationEvent.Raise();
}

/// Two to four numbers between dots; an absent one ranks below 0. Nothing for any other text.
static std::optional<std::array<int, 4>> ParseVersion(std::string text) {
    std::ranges::replace(text, ',', '.');
    // A single number gets a second one: "7" is read as "7.0" and gives {7, 0, -1, -1}.
    if (text.find('.') == std::string::npos) text += ".0";
    std::array<int, 4> version{-1, -1, -1, -1};
    size_t count = 0;
    // The bound includes text.size(), so a dot at the end still leaves an empty last piece for
    // ParseWhole to judge instead of being passed over.
    for (size_t start = 0; start <= text.size(); ++count) {
        const size_t end = std::min(text.find('.', start), text.size());
        const auto number = ParseWhole<int>(text.substr(start, end - start));
        // A fifth number is turned down before it could be written past the end of the array.
        if (!number || *number < 0 || count == version.size()) return {};
        version[count] = *number;
        start = end + 1;
    }
    // Arrays compare from the left, so "1.2" as {1, 2, -1, -1} ranks below "1.2.0" as {1, 2, 0,
    // -1}.
    return version;
}

void TQPluginsBinding::ReadVersionValues() {
    static Static<bool> versionWasReaded{false};
    if (versionWasReaded) return;
    constexpr const char* key = "_GAME_VERSION_ON_STORE";
    // The fetched value comes first, then the one kept from an earlier start, then "0.0", below
    // which no readable version of our own ranks.
    const std::string storeVersion = RemoteValue::GetParameter(key, SettingsStore::GetText(key, "0.0"));
    SettingsStore::SetText(key, storeVersion);
    const auto own = ParseVersion(Device::facts.version), offered = ParseVersion(storeVersion);
    // Own 1.3 against 1.2 in the store gives true, 1.2 against 1.2 false. A text that cannot be
    // read on either side counts as in review, which also turns off the free videos by interval.
    isInReview = !own || !offered || *own > *offered;
    // Only a "no" is final for this process. While the answer is "in review", the next
    // configuration result reads the versions again.
    versionWasReaded = !isInReview;
}

DESCRIBE(TQPluginsBinding, Component) {
    FIELDS(firstRVForFree, RV_FREE_REWARD_INTERVAL, END_AD_FREE_GAMES, END_AD_INTERVAL, END_AD_TIME_INTERVAL,
           END_AD_START_TIME_INTERVAL, END_AD_DEPENDENCY, END_AD_BLOCK_BANNER, interstitialIntervalDependencyAND,
           disableAllAds, blockInputForInterstitial, storeHost);
    OPERATIONS(ShowRODO, DisplayAppReviewPage, RegisterPush);
}
