#include "game/services/bridge/TQPluginsBinding.h"
#include "engine/audio/Audio.h"
#include "engine/core/Clock.h"
#include "engine/core/Enums.h"
#include "engine/device/Device.h"
#include "game/core/edition/MultiProjectTypeConfig.h"
#include "game/core/flow/GameManager.h"
#include "game/core/live_ops/LiveOpsManager.h"
#include "game/core/ui/BackButtonHandler.h"
#include "game/core/ui/EventSystemController.h"
#include "game/core/ui/QuestionPopup.h"
#include "game/economy/offers/MysteryBox.h"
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

static Board PlayMenu() {
    return GameManager::liveOps ? Board::liveOps_playMenu : Board::playMenu;
}

bool TQPluginsBinding::IsVideoAvailable(BonusType bonus) {
    if (bonus == BonusType::none || !IsInitialized) return false;
    const Rewarded* unit = RewardedController();
    return unit && unit->IsReady();
}

bool TQPluginsBinding::ItsFreeRV() const {
    const auto* boards = BoardManager::Instance();
    auto* game = GameManager::Instance();
    if (firstRVForFree && game && game->AttemptsCounter() == 1 && boards && boards->CurrentBoard() == Board::resultPage)
        return true;
    return !isInReview && RV_FREE_REWARD_INTERVAL > 0 && resultScreenRewardVideoCounter >= RV_FREE_REWARD_INTERVAL;
}

void TQPluginsBinding::ShowVideo(BonusType bonus) {
    if (auto* bridge = Instance())
        bridge->RequestVideo(bonus);
    else
        Refuse(bonus);  // else its screen would wait for ever
}

void TQPluginsBinding::RequestVideo(BonusType bonus) {
    // One at a time: the screen of the running one still waits for its outcome.
    if (bonus == BonusType::none || bonusType != BonusType::none) return;
    bonusType = bonus;
    if (!IsInitialized) return VideoWatchingFailed();
    auto* wallet = CoinsManager::Instance();
    if (wallet && wallet->TicketsValue() > 0) {
        wallet->SpendTickets(1);
        return VideoWatchedWithSuccess(true, false);
    }
    EventManager::LogVideoAdEvent(EventManager::EventType::VIDEO_AD_CLICKED, bonus);
    ShowWaitingScreen();
    SilenceGame();
    StartRoutine(PlayVideo());
}

/// Asks for an ad until one is ready, then falls back to a video of the maker's apps.
Routine TQPluginsBinding::PlayVideo() {
    const int patience = DisplayAppPanel::CanShowAnyVideoReward() ? 5 : 6;  // seconds
    for (int misses = 0; !IsVideoAvailable(bonusType); ++misses) {
        if (misses > 2 * patience) {
            if (!DisplayAppController::TryShowRewardVideo()) VideoWatchingFailed();
            co_return;
        }
        co_await RealSeconds(0.5);
    }
    RewardedController()->Show(NameOf(bonusType));
}

void TQPluginsBinding::ShowWaitingScreen() {
    BackButtonHandler::IsWaitingScreen = true;
    auto* boards = BoardManager::Instance();
    if (!boards) return;
    backFromWaitingScreen = boards->CurrentBoard();
    boards->ShowBoard(Board::waitForPM);
}

void TQPluginsBinding::HideWaitingScreen() {
    auto* boards = BoardManager::Instance();
    if (!boards || boards->CurrentBoard() != Board::waitForPM) return;
    if (backFromWaitingScreen == Board::waitForPM) backFromWaitingScreen = PlayMenu();
    boards->ShowBoard(backFromWaitingScreen);
    BackButtonHandler::IsWaitingScreen = false;
}

void TQPluginsBinding::SilenceGame() {
    Audio::masterVolume = 0;
    Clock::SetTimeScale(0);
    Device::facts.keepsScreenOn = true;
}
void TQPluginsBinding::WakeGame() {
    Audio::masterVolume = 1;
    Clock::SetTimeScale(LiveOpsManager::liveOpsTimeScale());
    Device::facts.keepsScreenOn = false;
}

// Outcomes

void TQPluginsBinding::VideoDisplayed() {
    if (bonusType != BonusType::none) SetUiInput(false);
}

void TQPluginsBinding::VideoFinished(Quorvane::Advertisements::IRewardedAdResult& result) {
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
    if (bonus == BonusType::unlock_car || bonus == BonusType::try_car) backFromWaitingScreen = PlayMenu();
    if (Utils::RemoteValue::GetParameter("_GAME_INTERSTITIAL_RESET_AFTER_VIDEO", true)) ResetInterstitial(true, true);
    HideWaitingScreen();
    if (!itsFromTicket) {
        ++RewardVideoShowCounter;
        WakeGame();
    }
    if (bonus == BonusType::result_page) {
        ++resultScreenRewardVideoCounter;
        if (MultiProject::MultiProjectTypeConfig::ItsChineseBuild()) ResetInterstitial(true, true);
    }
    if (bonus == BonusType::result_page || bonus == BonusType::live_ops_result) wasWatchedVideoOnResultPage = true;
    Reward(bonus, itsFromTicket);
    SetUiInput(true);
    if (auto* box = itsFromTicket ? nullptr : MysteryBox::Instance()) box->VideoWatchedWithSuccess();
}

void TQPluginsBinding::VideoWatchingCanceled() {
    if (bonusType == BonusType::none) return;
    EventManager::LogVideoAdEvent(EventManager::EventType::VIDEO_AD_CANCELED, bonusType);
    EndWithoutReward(LocalizeKeys::WatchWholeVideo_Key, LocalizeKeys::WatchWholeVideo_Default);
}

void TQPluginsBinding::VideoWatchingFailed() {
    if (bonusType == BonusType::none) return;
    EventManager::LogVideoAdEvent(EventManager::EventType::VIDEO_AD_FAILED, bonusType);
    EndWithoutReward(LocalizeKeys::NoVideo_Key, LocalizeKeys::NoVideo_Default);
}

void TQPluginsBinding::EndWithoutReward(const char* messageKey, const char* defaultMessage) {
    Refuse(std::exchange(bonusType, BonusType::none));
    SetUiInput(true);
    HideWaitingScreen();
    if (auto* popup = QuestionPopup::Instance())
        popup->ShowPopup(LocalizeString::GetLocalize(LocalizeKeys::Sorry_Key, LocalizeKeys::Sorry_Default),
                         LocalizeString::GetLocalize(messageKey, defaultMessage),
                         LocalizeString::GetLocalize(LocalizeKeys::Ok_Key, LocalizeKeys::Ok_Default));
    WakeGame();
}
