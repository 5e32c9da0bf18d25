/*
 * Decides when the offline earnings board is offered and keeps the time from which the absence is
 * counted. Leaving the application stamps that time; a return or a play menu starts a routine that
 * waits for remote values, a video and closed popups, then asks BoardManager for the board. The
 * show event of that board leads back through HandleBoardShow to ShowBoard, which fills in the
 * amounts. The conditions are tested before the wait and again after it, since they can change
 * meanwhile.
 */
#include "game/core/flow/OfflineEarningsManager.h"
#include "engine/storage/SettingsStore.h"
#include "game/core/edition/ProjectTypeHelper.h"
#include "game/core/flow/GameManager.h"
#include "game/core/flow/GameTutorial.h"
#include "game/core/ui/PreGameplayBoard.h"
#include "game/economy/offers/FortuneWheelPopup.h"
#include "game/economy/offers/MysteryBoxPanel.h"
#include "game/economy/result/MultiplierIndicator.h"
#include "game/economy/result/ResultScreenLoopNotif.h"
#include "game/services/bridge/ApplicationPauseHelper.h"
#include "game/services/bridge/DebugController.h"
#include "game/services/bridge/RemoteValue.h"
#include "game/services/bridge/TQPluginsBinding.h"
#include "game/services/bridge/TimeUtils.h"

using namespace engine;
using Board = BoardManager::Board;
using Utils::ApplicationPauseHelper;

static const char* const TimeStartKey = "oets";

OfflineEarningsManager* OfflineEarningsManager::Instance() {
    OfflineEarningsManager* manager = SceneSingleton::Instance();
    // Subscribes even when the manager is asked for before its own OnCreate has run; the created
    // flag keeps the second call from subscribing twice.
    if (manager) manager->Create();
    return manager;
}

void OfflineEarningsManager::OnCreate() {
    Create();
}

void OfflineEarningsManager::Create() {
    if (std::exchange(created, true)) return;
    BoardManager* boards = BoardManager::Instance();
    boards->OnBoardShow.Subscribe(this, &OfflineEarningsManager::HandleBoardShow);
    boards->OnBoardHide.Subscribe(this, &OfflineEarningsManager::HandleBoardHide);
    GameManager::Instance()->OnGameInited.Subscribe(this, &OfflineEarningsManager::GameInited);
}

void OfflineEarningsManager::GameInited() {
    // Pauses before the game is initialised neither stamp the time nor offer the board.
    ApplicationPauseHelper::ApplicationPausedEvent.Subscribe(this, &OfflineEarningsManager::ApplicationPaused);
}

// The time away

int OfflineEarningsManager::OfflineEarningsTimeStart() {
    return SettingsStore::GetInt(TimeStartKey);
}
void OfflineEarningsManager::SetOfflineEarningsTimeStart(int seconds) {
    SettingsStore::SetInt(TimeStartKey, seconds);
}
void OfflineEarningsManager::StampNow() {
    SetOfflineEarningsTimeStart(Utils::TimeUtils::GetNowSeconds());
}

/// What the open board offers waits for the player's return.
void OfflineEarningsManager::Leave() {
    // While a video is awaited or the board is open, the old stamp stays, so the time away that is
    // still unpaid is not lost.
    if (!showAfterVideoWatched && !BoardManager::Instance()->CurrentBoardIs(Board::offlineEarnings)) StampNow();
}

void OfflineEarningsManager::ApplicationPaused(bool paused) {
    paused ? Leave() : TryShowOfflineEarnings(false);
}

// When the board is offered

void OfflineEarningsManager::HandleBoardShow(Board board) {
    if (board == Board::gamePlay || board == Board::gamePlayLO)
        StopRoutine(TryShowOfflineEarningsCorName);
    else if (board == Board::offlineEarnings)
        ShowBoard();
    else if (CanStartCheckingVideo())
        TryShowOfflineEarnings(true);
}

void OfflineEarningsManager::HandleBoardHide(Board board) {
    if (board != Board::offlineEarnings) {
        // Remembers the last hidden board, to which HideBoard returns. waitForPM is passed over,
        // so the board before it is kept.
        if (board != Board::waitForPM) boardToBack = board;
    } else if (multiplierIndicator) {
        multiplierIndicator->StopCounter(false);
        multiplierIndicator->DisableInputBlockers();
    }
}

bool OfflineEarningsManager::CanShowOnBoard(Board board) const {
    return std::ranges::find(ignoreOnBoards, board) == ignoreOnBoards.end();
}

bool OfflineEarningsManager::CanStartCheckingVideo() const {
    const Board current = BoardManager::Instance()->CurrentBoard();
    return !showedFromStartInThisSession &&
           std::ranges::find(boardsToCheckingVideo, current) != boardsToCheckingVideo.end();
}

bool OfflineEarningsManager::CanShowOfflineEarnings() const {
    const bool isInReview = TQPluginsBinding::IsInstanceExists() && TQPluginsBinding::IsInReview();
    // Review is asked here and not in AreEarningsDue, so that TryShowOfflineEarnings can start the
    // routine before the remote values have arrived.
    return !isInReview && AreEarningsDue();
}

bool OfflineEarningsManager::AreEarningsDue() const {
    static constexpr int ShortestAway = 900;
    if (ProjectTypeHelper::Is(ProjectTypeHelper::DeliveryGroup) || GameTutorial::IsAnyTutorialEnabled) return false;
    if (GameManager::PopupType() == GameManager::PopupTypeEnum::RateMe) return false;
    if (!CanShowOnBoard(BoardManager::Instance()->CurrentBoard())) return false;
    if (!DebugController::GetDebugValue(DebugValueType::HUD_ENABLED) ||
        DebugController::GetDebugValue(DebugValueType::MARKETING_BUILD))
        return false;
    const PreGameplayBoard* buttons = PreGameplayBoard::Instance();
    if (buttons && buttons->isShown) return false;
    const int leftAt = OfflineEarningsTimeStart();
    // The limit itself does not count: 900 seconds away gives no offer, 901 does. A stamp of 0
    // must be excluded, or the difference would reach back to 1970.
    return leftAt != 0 && Utils::TimeUtils::GetNowSeconds() - leftAt > ShortestAway;
}

void OfflineEarningsManager::TryShowOfflineEarnings(bool itsFromStart) {
    if (!AreEarningsDue()) return;
    // One routine at a time: a new attempt replaces the one that waits, along with its
    // itsFromStart value.
    StopRoutine(TryShowOfflineEarningsCorName);
    StartRoutine(TryShowOfflineEarningsCor(itsFromStart), TryShowOfflineEarningsCorName);
}

Routine OfflineEarningsManager::TryShowOfflineEarningsCor(bool itsFromStart) {
    while (!Utils::RemoteValue::isRemoteConfigReady) co_await Seconds(0.25);
    co_await EndOfFrame();
    for (int checks = 1; !TQPluginsBinding::IsVideoAvailable(TQPluginsBinding::BonusType::offline_earnings); ++checks) {
        // Up to ten checks with nine waits of a real second between them; the tenth failure gives
        // up. Nothing is marked as shown, so a later play menu or return can try again.
        if (checks == 10) co_return;
        co_await RealSeconds(1);
    }
    co_await EndOfFrame();
    while (MysteryBoxPanel::IsShowed || FortuneWheelPopup::IsShowed || ResultScreenLoopNotif::IsShowed)
        co_await NextFrame();
    if (!CanShowOfflineEarnings()) co_return;
    // Set only once the board is really due, and only for the play menu; offers after a pause do
    // not use up the one per launch.
    if (itsFromStart) showedFromStartInThisSession = true;
    BoardManager::Instance()->ShowBoard(Board::offlineEarnings);
}
