/*
 * Carries a rewarded video from the request to its outcome. RequestVideo stores the bonus and both
 * actions; then either a ticket pays at once, or the game is silenced and PlayVideo polls for an
 * ad. Events of the ad unit and of DisplayAppController come back through the handlers under
 * Outcomes and end in VideoWatchedWithSuccess or EndWithoutReward. bonusType is the lock: it is
 * set while a video is under way, and both endings clear it before they run the screen's action,
 * so a second report finds none and is dropped.
 */
#include "game/services/bridge/TQPluginsBinding.h"
#include "engine/audio/Audio.h"
#include "engine/core/Clock.h"
#include "engine/core/Enums.h"
#include "engine/device/Device.h"
#include "game/core/edition/MultiProjectTypeConfig.h"
#include "game/core/flow/GameManager.h"
#include "game/core/ui/BackButtonHandler.h"
#include "game/core/ui/EventSystemController.h"
#include "game/core/ui/QuestionPopup.h"
#include "game/economy/wallet/CoinsManager.h"
#include "game/services/bridge/EventManager.h"
#include "game/services/bridge/LocalizeString.h"
#include "game/services/promotion/DisplayAppController.h"
#include "game/services/promotion/DisplayAppPanel.h"

using namespace engine;
using Board = BoardManager::Board;
using Utils::Localizations::LocalizeKeys;
using Utils::Localizations::LocalizeString;

static void SetUiInput(bool on) {
    if (auto* input = EventSystemController::Instance()) input->SetEventSystem(on);
}

bool TQPluginsBinding::IsVideoAvailable(BonusType bonus) {
    if (bonus == BonusType::none || !IsInitialized) return false;
    const Rewarded* unit = RewardedController();
    return unit && unit->IsReady();
}

bool TQPluginsBinding::ItsFreeRV() const {
    const auto* boards = BoardManager::Instance();
    auto* game = GameManager::Instance();
    // The free first run holds only while the attempts counter stands at 1 and the result page is
    // the current board.
    if (firstRVForFree && game && game->AttemptsCounter() == 1 && boards && boards->CurrentBoard() == Board::resultPage)
        return true;
    // With an interval of 3, the third paid result page brings the counter to 3 and the next one
    // is free. It stays free until ResetResultScreenVideoCounter sets the counter back.
    return !isInReview && RV_FREE_REWARD_INTERVAL > 0 && resultScreenRewardVideoCounter >= RV_FREE_REWARD_INTERVAL;
}

/// A screen that fails must not keep the game silent and its buttons dead.
static void Tell(const TQPluginsBinding::Action& screen, TQPluginsBinding::BonusType bonus) try {
    // ShowVideo's actions default to empty ones, and calling an empty std::function would throw.
    if (screen) screen();
} catch (...) {
    Log::Failure("outcome of the video for " + NameOf(bonus));
}

void TQPluginsBinding::ShowVideo(BonusType bonus, Action reward, Action refusal) {
    if (auto* bridge = Instance())
        bridge->RequestVideo(bonus, std::move(reward), std::move(refusal));
    else
        Tell(refusal, bonus);  // else its screen would wait for ever
}

void TQPluginsBinding::RequestVideo(BonusType bonus, Action reward, Action refusal) {
    // One at a time: the screen of the running one still waits for its outcome.
    if (bonus == BonusType::none || bonusType != BonusType::none) return;
    // Must be set before any of the endings below is called: they return at once while bonusType
    // is none, and the refusal would not run.
    bonusType = bonus;
    videoReward = std::move(reward);
    videoRefusal = std::move(refusal);
    if (!IsInitialized) return VideoWatchingFailed();
    auto* wallet = CoinsManager::Instance();
    if (wallet && wallet->TicketsValue() > 0) {
        // A ticket's reward runs inside this call, without ad events, waiting screen or silence.
        // The ticket is gone before the screen hears of it.
        wallet->SpendTickets(1);
        return VideoWatchedWithSuccess(true, false);
    }
    EventManager::LogVideoAdEvent(EventManager::EventType::VIDEO_AD_CLICKED, bonus);
    ShowWaitingScreen();
    SilenceGame();
    // FollowRestart stops the routine by this name, so the two strings must match.
    StartRoutine(PlayVideo(), "PlayVideo");
}

/// Asks for an ad until one is ready, then falls back to a video of the maker's apps.
Routine TQPluginsBinding::PlayVideo() {
    // Each miss costs half a second and the misses must exceed twice the patience: with 5 the loop
    // gives up after 11 waits, 5.5 seconds, with 6 after 13 waits, 6.5 seconds.
    const int patience = DisplayAppPanel::CanShowAnyVideoReward() ? 5 : 6;  // seconds
    for (int misses = 0; !IsVideoAvailable(bonusType); ++misses) {
        if (misses > 2 * patience) {
            // If that video starts, bonusType stays set and VideoCloseEvent brings the reward
            // later.
            if (!DisplayAppController::TryShowRewardVideo()) VideoWatchingFailed();
            co_return;
        }
        // Real time, because SilenceGame has set the game's time scale to 0.
        co_await RealSeconds(0.5);
    }
    // The controller cannot be null here: IsVideoAvailable has just found it ready, and no wait
    // lies between.
    RewardedController()->Show(NameOf(bonusType));
}

void TQPluginsBinding::ShowWaitingScreen() {
    BackButtonHandler::IsWaitingScreen = true;
    if (auto* boards = BoardManager::Instance()) waitingScreen.Begin(*boards, Board::waitForPM);
}

void TQPluginsBinding::HideWaitingScreen() {
    if (waitingScreen.End()) BackButtonHandler::IsWaitingScreen = false;
}

void TQPluginsBinding::SilenceGame() {
    // The old values are read before they are overwritten. A second call while silent would save a
    // time scale of 0; the lock in RequestVideo prevents that.
    isSilent = true;
    timeScaleBefore = Clock::TimeScale();
    keptScreenOnBefore = Device::facts.keepsScreenOn;
    Audio::masterVolume = 0;
    Clock::SetTimeScale(0);
    Device::facts.keepsScreenOn = true;
}

/// Before any board or reward screen hears of the end: they have the last word.
void TQPluginsBinding::WakeGame() {
    // Makes the call harmless when nothing was silenced, as after a ticket or in OnDestroy without
    // a video.
    if (!std::exchange(isSilent, false)) return;
    Audio::masterVolume = 1;
    if (Clock::TimeScale() == 0) Clock::SetTimeScale(timeScaleBefore);  // else a slow motion has ended meanwhile
    Device::facts.keepsScreenOn = keptScreenOnBefore;
}

// Outcomes

void TQPluginsBinding::VideoDisplayed() {
    // Without a video under way no outcome would follow to switch the input on again.
    if (bonusType != BonusType::none) SetUiInput(false);
}

void TQPluginsBinding::VideoFinished(Quorvane::Advertisements::IRewardedAdResult& result) {
    // The order matters: WasSuccess without WasRewarded counts as a video broken off, and only a
    // result with neither as a failure.
    if (result.WasRewarded)
        VideoWatchedWithSuccess(false, false);
    else if (result.WasSuccess)
        VideoWatchingCanceled();
    else
        VideoWatchingFailed();
}

void TQPluginsBinding::DisplayAppControllerVideoWatchedWithSuccess() {
    VideoWatchedWithSuccess(false, true);
}

void TQPluginsBinding::VideoWatchedWithSuccess(bool itsFromTicket, bool itsFromDisplayAppController) {
    const BonusType bonus = std::exchange(bonusType, BonusType::none);
    if (bonus == BonusType::none) return;
    if (!itsFromTicket && !itsFromDisplayAppController)
        EventManager::LogVideoAdEvent(EventManager::EventType::VIDEO_AD_SUCCESS, bonus);
    WakeGame();
    // The new destination has to be set before HideWaitingScreen ends the visit.
    if (bonus == BonusType::unlock_car || bonus == BonusType::try_car) waitingScreen.LeadTo(BoardManager::PlayMenu());
    if (Utils::RemoteValue::GetParameter("_GAME_INTERSTITIAL_RESET_AFTER_VIDEO", true)) ResetInterstitial(true, true);
    HideWaitingScreen();
    // Tickets are left out of this counter, but the result page's counter below includes them.
    if (!itsFromTicket) ++RewardVideoShowCounter;
    if (bonus == BonusType::result_page) {
        ++resultScreenRewardVideoCounter;
        if (MultiProject::MultiProjectTypeConfig::ItsChineseBuild()) ResetInterstitial(true, true);
    }
    if (bonus == BonusType::result_page || bonus == BonusType::live_ops_result) wasWatchedVideoOnResultPage = true;
    Tell(std::exchange(videoReward, {}), bonus);  // it may ask for the next video
    SetUiInput(true);
    VideoRewardedEvent.Raise(bonus, itsFromTicket);
}

void TQPluginsBinding::VideoWatchingCanceled() {
    if (bonusType == BonusType::none) return;
    // Logged first, as EndWithoutReward clears bonusType.
    EventManager::LogVideoAdEvent(EventManager::EventType::VIDEO_AD_CANCELED, bonusType);
    EndWithoutReward(LocalizeKeys::WatchWholeVideo_Key, LocalizeKeys::WatchWholeVideo_Default);
}

void TQPluginsBinding::VideoWatchingFailed() {
    if (bonusType == BonusType::none) return;
    EventManager::LogVideoAdEvent(EventManager::EventType::VIDEO_AD_FAILED, bonusType);
    EndWithoutReward(LocalizeKeys::NoVideo_Key, LocalizeKeys::NoVideo_Default);
}

void TQPluginsBinding::EndWithoutReward(const char* messageKey, const char* defaultMessage) {
    WakeGame();
    const BonusType bonus = std::exchange(bonusType, BonusType::none);
    Tell(std::exchange(videoRefusal, {}), bonus);
    SetUiInput(true);
    HideWaitingScreen();
    // Comes last, after the refusal has run and the waiting screen has been ended.
    if (auto* popup = QuestionPopup::Instance())
        popup->ShowPopup(LocalizeString::GetLocalize(LocalizeKeys::Sorry_Key, LocalizeKeys::Sorry_Default),
                         LocalizeString::GetLocalize(messageKey, defaultMessage),
                         LocalizeString::GetLocalize(LocalizeKeys::Ok_Key, LocalizeKeys::Ok_Default));
}
