/*
 * Takes the player out of a run and into a fresh scene, and brings the time scale back to 1 after
 * a jump. Both reset buttons can lead to ResetGameplay, which lets an ad break go before
 * DoResetGameplay; that one queues popups and reloads the level. The skip button first raises
 * skipWasUsed, then chooses by edition and mode between a vehicle's own ending, leaving live ops
 * and the plain reset.
 */
#include "game/core/flow/GameManager.h"
#include "engine/core/Clock.h"
#include "game/core/audio/PlaySfx.h"
#include "game/core/edition/ProjectTypeHelper.h"
#include "game/core/live_ops/LiveOpsManager.h"
#include "game/core/ui/BoardManager.h"
#include "game/economy/roster/NewCarCounterManager.h"
#include "game/level/math_gates/MathMultiplierController.h"
#include "game/level/slingshot/SlingshotController.h"
#include "game/services/bridge/EventManager.h"
#include "game/services/promotion/LocalNotificationBinding.h"
#include "game/vehicles/car/RearWheelDrive.h"
#include "game/vehicles/car_2d/CarController.h"

using namespace engine;

void GameManager::ResetGameplay() {
    // After one ad break in this scene the restart goes straight through. While a break is still
    // running the call must go on to TryShowAdBreakWithInterstitial, which drops it, or the scene
    // would be reloaded in the middle of the break.
    if (interstitialWasShown && !IsTryingShowAdBreakWithInterstitial) return DoResetGameplay();
    const Handler<> reset(this, &GameManager::DoResetGameplay);
    TryShowAdBreakWithInterstitial(false, reset);
}

void GameManager::DoResetGameplay() {
    if (auto* notifications = LocalNotificationBinding::Instance()) notifications->TryRegisterPush();
    PrepareRateMeOrInterstitial();
    RestartLevel();
}

void GameManager::ButtonResetGameplay() {
    EventManager::LogButtonEvent(EventManager::EventType::SKIP_BUTTON);
    PlaySfx(SfxManager::ClipType::buttonDown);
    ResetGameplay();
}

void GameManager::ButtonSoftResetGameplay() {
    // Raised before anything can end the run, because CountEnd reads it to leave a skipped run out
    // of the count without skips and the daily count.
    skipWasUsed = true;
    EventManager::LogButtonEvent(EventManager::EventType::SKIP_BUTTON);
    PlaySfx(SfxManager::ClipType::buttonDown);
    if (ProjectTypeHelper::Is(ProjectTypeHelper::CarGroup2D)) return SkipRun2D();
    if (ProjectTypeHelper::Is({Edition15, Edition32})) return ResetGameplay();
    const LiveOpsManager* missions = LiveOpsManager::Instance();
    if (liveOps && missions && missions->allMissionsDone) return ButtonExitLiveOps(true);
    auto* roster = NewCarCounterManager::Instance();
    RearWheelDrive* car = roster ? roster->CarScript() : nullptr;
    // Without a roster or a car script there is nothing to reset softly, so the whole level
    // restarts.
    car ? car->TrySoftResetGameplay() : ResetGameplay();
}

void GameManager::SkipRun2D() {
    if (liveOps || ProjectTypeHelper::Is({Edition08})) {
        auto* slingshot = SlingshotController::Instance();
        CarSlingshotController* car = slingshot ? slingshot->CurrentCar() : nullptr;
        if (car && car->afterJump) car->TryGameOver();  // the next one still waits for its turn
    } else if (CarController* car = CarController::Instance()) {
        car->TryGameOver();
    } else {
        ResetGameplay();
    }
}

void GameManager::ButtonShowLevelSelect() {
    PlaySfx(SfxManager::ClipType::buttonDown);
    BoardManager::Instance()->ShowBoard(BoardManager::Board::levelSelect);
}

void GameManager::SetTimescaleAfterJump() {
    static constexpr EditionSet WithSlowJump = ProjectTypeHelper::VehicleGroup;
    if (MathMultiplierController::IsInstanceExists() || !ProjectTypeHelper::Is(WithSlowJump)) return;
    StartRoutine(BringTimeScaleTo1());
}

Routine GameManager::BringTimeScaleTo1() {
    if (ProjectTypeHelper::Is({Edition10})) co_return;
    // Only the 2D group eases down from the present scale. The others begin at 1, so their first
    // pass sets exactly 1 and ends.
    float scale = ProjectTypeHelper::Is(ProjectTypeHelper::CarGroup2D) ? Clock::TimeScale() : 1;
    while (inGameplay) {
        while (Clock::TimeScale() <= 0) co_await NextFrame();  // a halted game stays halted
        // Takes off 0.66 per second of real time: from 1.66 it needs about one second. A scale
        // below 1 is lifted to 1 in one step. The clamp yields exactly 1, which the comparison
        // below relies on.
        scale = std::max(scale - 0.66f * Clock::UnscaledFrameTime(), 1.0f);
        Clock::SetTimeScale(scale);
        if (scale == 1) co_return;
        co_await NextFrame();
    }
}
