/*
 * Takes the game into live-ops mode and back. Entering raises the liveOps flag, sets the mode's
 * own time scale, loads its scene and shows its menu; the camera follows at the end of the frame.
 * Leaving lowers the flag, puts the time scale back to 1 and restarts the level.
 */
#include "game/core/flow/GameManager.h"
#include "engine/core/Clock.h"
#include "game/core/audio/PlaySfx.h"
#include "game/core/levels/LevelSelectController.h"
#include "game/core/live_ops/LiveOpsManager.h"
#include "game/core/ui/BoardManager.h"
#include "game/economy/upgrades/CarParameterManager.h"
#include "game/vehicles/cameras/CameraMove.h"

using namespace engine;

// Without a CarParameterManager the mode still changes and the car's parameters are left alone.
static void UpdateCarParameters() {
    if (auto* upgrades = CarParameterManager::Instance()) upgrades->UpdateCurrentCarParameters();
}

void GameManager::ButtonLiveOps() {
    liveOps = true;
    Clock::SetTimeScale(LiveOpsManager::liveOpsTimeScale());
    UpdateCarParameters();
    LevelSelectController::Instance()->LoadLiveOpsScene();
    BoardManager::Instance()->ShowBoard(BoardManager::Board::liveOps_playMenu);
    PlaySfx(SfxManager::ClipType::buttonDown);
    if (auto* missions = LiveOpsManager::Instance()) missions->InitMissions(false);
    StartRoutine(MoveCameraToLiveOps());
}

Routine GameManager::MoveCameraToLiveOps() {
    co_await EndOfFrame();
    if (CameraMove* camera = CameraMove::Instance()) camera->SetState(CameraMove::State::startLiveOps);
}

// Pass false to leave without the click, for instance when no button was pressed.
void GameManager::ButtonExitLiveOps(bool playButtonSound) {
    liveOps = false;
    Clock::SetTimeScale(1);
    UpdateCarParameters();
    LevelSelectController::Instance()->DisableLiveOps();
    RestartLevel();
    if (playButtonSound) PlaySfx(SfxManager::ClipType::buttonDown);
}
