/*
 * Brings a newly loaded main scene to its first menu and, if enabled, watches the connection
 * there. StartUp sets frame rate and time scale, waits for the start logo, shows the fitting board
 * and then raises IsInited, without which no run can start. WaitForLevel goes on beside it.
 * CheckOffline polls until a run begins and hands what it finds to SetOfflineCheckerState, which
 * acts on changes only.
 */
#include "game/core/flow/GameManager.h"
#include "engine/core/Clock.h"
#include "engine/device/Device.h"
#include "engine/storage/Resources.h"
#include "game/core/edition/ProjectTypeHelper.h"
#include "game/core/levels/LevelSelectController.h"
#include "game/core/live_ops/LiveOpsManager.h"
#include "game/core/outline/UniversalOutlineEffect.h"
#include "game/core/picture/QualityManager.h"
#include "game/core/ui/BoardManager.h"
#include "game/core/ui/QuestionPopup.h"
#include "game/core/ui/StartLogoController.h"
#include "game/racing/track_race/ReviveController.h"
#include "game/services/bridge/EventManager.h"
#include "game/services/bridge/TQPluginsBinding.h"

using namespace engine;

static int SuitableFrameRate() {
    static constexpr EditionSet AlwaysFast{Edition17, Edition11};
    static constexpr EditionSet Faster{Edition14, Edition15, Edition21, Edition23, Edition25, Edition32};
    if (!QualityManager::IsAndroidWithRam6GB() || ProjectTypeHelper::Is(AlwaysFast)) return 60;
    // Reached only where the 6 GB check holds and the edition isn't in AlwaysFast. Edition14 then
    // gets 45, but 30 if the 4 GB check holds as well; editions outside Faster get 30.
    return ProjectTypeHelper::Is(Faster) && !QualityManager::IsAndroidWithRam4GB() ? 45 : 30;
}

Routine GameManager::StartUp() {
    Clock::SetFrameRate(SuitableFrameRate());
    // The last run may have left another scale behind. ShowFirstBoard comes later and may replace
    // this with the live-ops scale.
    Clock::SetTimeScale(1);
    Device::facts.keepsScreenOn = false;
    if (!appStart) Resources::ReleaseUnused();
    // Waits first and asks afterwards, so at least one frame passes even without a logo.
    do {
        co_await NextFrame();
    } while (StartLogoController::IsShowed);
    // Not awaited: a slow level doesn't keep the menu back, since CanStartGameplay checks the
    // loading itself.
    StartRoutine(WaitForLevel());
    ShowFirstBoard();
    appStart = false;
    co_await EndOfFrame();
    // Raised before the event, so that a listener can already start a run.
    IsInited = true;
    OnGameInited.Raise();
    if (ENABLE_OFFLINE_CHECKER) StartRoutine(CheckOffline());
}

void GameManager::ShowFirstBoard() {
    BoardManager* boards = BoardManager::Instance();
    LiveOpsManager* missions = LiveOpsManager::Instance();
    // Asked first, so a revive gets its own menu even in live-ops mode.
    if (ReviveController::ItsRevive) {
        boards->ShowBoard(BoardManager::Board::playMenuRevive);
    } else if (liveOps && missions) {
        Clock::SetTimeScale(LiveOpsManager::liveOpsTimeScale());
        // Missions are set up before the board shows here, but after it in the Edition08 branch,
        // which also works without a LiveOpsManager.
        missions->InitMissions(false);
        boards->ShowBoard(BoardManager::Board::liveOps_playMenu);
    } else if (ProjectTypeHelper::Is({Edition08})) {
        Clock::SetTimeScale(LiveOpsManager::liveOpsTimeScale());
        boards->ShowBoard(BoardManager::Board::playMenu);
        if (missions) missions->InitMissions(false);
    } else {
        boards->ShowBoard(BoardManager::PlayMenu());  // also before a bonus flight that was broken off
    }
}

/// Gives the camera its outline effect once a level with outlined objects is in.
Routine GameManager::WaitForLevel() {
    Ref<LevelSelectController> levels = LevelSelectController::Instance();
    if (!levels || UniversalOutlineEffect::IsInitialized()) co_return;
    while (!levels->IsLevelLoaded) co_await NextFrame();
    // The effect may be created elsewhere during this extra frame, hence the second check below.
    co_await NextFrame();
    if (!UniversalOutlineEffect::IsInitialized() && UniversalOutlineEffect::FullScanRenderers())
        UniversalOutlineEffect::CreateInstance();
}

Routine GameManager::CheckOffline() {
    SetOfflineCheckerState(StateOfflineChecker::neverOnline);
    do {
        StepOfflineChecker();
        // Real time keeps the pace at two checks a second under any time scale.
        co_await RealSeconds(0.5);
    } while (!inGameplay);
}

void GameManager::StepOfflineChecker() {
    using enum StateOfflineChecker;
    // Once the notice is closed the mark must go, or a later popup of another kind would be taken
    // for the notice and hidden on reconnecting.
    if (!QuestionPopup::IsShowed) isOfflineNoticeShown = false;
    if (!Device::IsOnline()) {
        // neverOnline stays until the first connection; only a connection that was there before
        // can turn into offline.
        if (offlineCheckerState != neverOnline) SetOfflineCheckerState(offline);
    } else if (offlineCheckerState != onlineIsReadyTQSDK) {
        SetOfflineCheckerState(TQPluginsBinding::IsReady() ? onlineIsReadyTQSDK : onlineIsNotReadyTQSDK);
    }
}

void GameManager::SetOfflineCheckerState(StateOfflineChecker state) {
    // Polling repeats the same state twice a second; without this a notice the player closed would
    // come back at the next check.
    if (offlineCheckerState == state) return;
    offlineCheckerState = state;
    // Relies on the order of the enum: a new state must be placed below or above `offline`
    // according to its meaning.
    const bool isOffline = state <= StateOfflineChecker::offline;
    if (isOffline && !QuestionPopup::IsShowed) {
        QuestionPopup::Instance()->ShowPopup("Offline", "Internet Connection Required", "");
        isOfflineNoticeShown = true;
    } else if (!isOffline && QuestionPopup::IsShowed) {
        // Another popup stays: the exit prompt, a message about a video.
        if (isOfflineNoticeShown) QuestionPopup::Instance()->HidePopup();
        isOfflineNoticeShown = false;
        EventManager::LogCustomEvent("BACK_ONLINE_AFTER_OFFLINE_NOTICE");
    }
}
