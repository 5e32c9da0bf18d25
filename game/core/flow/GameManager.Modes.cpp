/*
 * Steers what happens between runs: resets and skips, the time scale after a jump, ad breaks, the
 * queue of popups and the live-ops mode. A reset goes through TryShowAdBreakWithInterstitial,
 * which calls DoResetGameplay either at once or when the break ends; that queues the popups that
 * are due and restarts the level. The flags liveOps, interstitialWasShown and
 * IsTryingShowAdBreakWithInterstitial are shared by these paths and decide which way a call goes.
 */
#include "game/core/flow/GameManager.h"
#include "engine/core/Clock.h"
#include "game/core/audio/PlaySfx.h"
#include "game/core/edition/ProjectTypeHelper.h"
#include "game/core/levels/LevelSelectController.h"
#include "game/core/live_ops/LiveOpsManager.h"
#include "game/core/ui/BoardManager.h"
#include "game/economy/offers/FortuneWheelPopup.h"
#include "game/economy/result/RateMeController.h"
#include "game/economy/roster/NewCarCounterManager.h"
#include "game/economy/scoring/BonusLevelPopup.h"
#include "game/economy/upgrades/CarParameterManager.h"
#include "game/level/math_gates/MathMultiplierController.h"
#include "game/level/slingshot/SlingshotController.h"
#include "game/racing/track_race/ReviveController.h"
#include "game/services/bridge/EventManager.h"
#include "game/services/bridge/TQPluginsBinding.h"
#include "game/services/promotion/DisplayAppPanel.h"
#include "game/services/promotion/LocalNotificationBinding.h"
#include "game/vehicles/cameras/CameraMove.h"
#include "game/vehicles/car/RearWheelDrive.h"
#include "game/vehicles/car_2d/CarController.h"

using namespace engine;

static void UpdateCarParameters() {
    if (auto* upgrades = CarParameterManager::Instance()) upgrades->UpdateCurrentCarParameters();
}

// Resets and skips

void GameManager::ResetGameplay() {
    // Once an ad break has been run, resets skip the ad and go straight on. While a break is still
    // running the call goes to TryShowAdBreakWithInterstitial instead, which returns without
    // starting a second reset.
    if (interstitialWasShown && !IsTryingShowAdBreakWithInterstitial) return DoResetGameplay();
    const Handler<> reset(this, &GameManager::DoResetGameplay);
    TryShowAdBreakWithInterstitial(false, reset);
}

void GameManager::DoResetGameplay() {
    if (auto* notifications = LocalNotificationBinding::Instance()) notifications->TryRegisterPush();
    // Queued before the restart, so that the popups are already waiting when the next menu asks
    // for them.
    PrepareRateMeOrInterstitial();
    RestartLevel();
}

void GameManager::ButtonResetGameplay() {
    EventManager::LogButtonEvent(EventManager::EventType::SKIP_BUTTON);
    PlaySfx(SfxManager::ClipType::buttonDown);
    ResetGameplay();
}

// The order of the checks matters. Edition05 and Edition08 have their own skip; next, live ops is
// left once all its missions are done; otherwise the current car does a soft reset. Only without a
// car does the full reset with its possible ad break run.
void GameManager::ButtonSoftResetGameplay() {
    skipWasUsed = true;
    EventManager::LogButtonEvent(EventManager::EventType::SKIP_BUTTON);
    PlaySfx(SfxManager::ClipType::buttonDown);
    if (ProjectTypeHelper::Is({Edition05, Edition08})) return SkipRun2D();
    const LiveOpsManager* missions = LiveOpsManager::Instance();
    if (liveOps && missions && missions->allMissionsDone) return ButtonExitLiveOps(true);
    auto* roster = NewCarCounterManager::Instance();
    RearWheelDrive* car = roster ? roster->CarScript() : nullptr;
    car ? car->TrySoftResetGameplay() : ResetGameplay();
}

void GameManager::SkipRun2D() {
    // Live ops uses the slingshot's car here in Edition05 too, so CarController is asked only in a
    // normal Edition05 run. A slingshot car that has not jumped yet makes the button do nothing.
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
    // VehicleGroup also holds Edition05, Edition08 and Edition10, which the routine below treats
    // differently from the rest.
    if (MathMultiplierController::IsInstanceExists() || !ProjectTypeHelper::Is(WithSlowJump)) return;
    StartRoutine(BringTimeScaleTo1());
}

Routine GameManager::BringTimeScaleTo1() {
    if (ProjectTypeHelper::Is({Edition10})) co_return;
    // Only Edition05 and Edition08 glide down from the present scale. The others start at 1, so
    // the first pass sets 1 and ends the routine.
    float scale = ProjectTypeHelper::Is({Edition05, Edition08}) ? Clock::TimeScale() : 1;
    while (inGameplay) {
        while (Clock::TimeScale() <= 0) co_await NextFrame();  // a halted game stays halted
        // Unscaled time keeps the fall even, whatever the scale is: from 1.66 it takes about one
        // real second to reach 1. A start below 1 is lifted to 1 at once. The comparison below can
        // be exact because max returns 1.0f itself.
        scale = std::max(scale - 0.66f * Clock::UnscaledFrameTime(), 1.0f);
        Clock::SetTimeScale(scale);
        if (scale == 1) co_return;
        co_await NextFrame();
    }
}

// Ad breaks

bool GameManager::TryShowAdBreakWithInterstitial(bool setTimeScaleToZero, std::function<void()> endAction) {
    // The endAction of a call made during a break is not kept; the true only says that a break is
    // on.
    if (IsTryingShowAdBreakWithInterstitial) return true;  // what waits for the end of this break comes first
    adBreakAndInterstitialEndAction = std::move(endAction);
    auto* bridge = TQPluginsBinding::Instance();
    if (bridge && bridge->CanTryShowInterstitialAd()) {
        StartRoutine(AdBreak(setTimeScaleToZero));
        return true;
    }
    // No ad can be shown now, so the attempt is counted and the action has already run by the time
    // false is returned.
    TQPluginsBinding::IncrementInterstitialShowCounter();
    FireAdBreakEndAction();
    return false;
}

Routine GameManager::AdBreak(bool setTimeScaleToZero) {
    IsTryingShowAdBreakWithInterstitial = interstitialWasShown = true;
    const float timeScale = Clock::TimeScale();
    BoardManager::Instance()->ShowAdBreakBoard();
    const double end = Clock::RealTime() + 1.8;
    while (Clock::RealTime() < end) {
        if (setTimeScaleToZero) Clock::SetTimeScale(0);  // others may set it meanwhile
        co_await NextFrame();
    }
    if (setTimeScaleToZero) Clock::SetTimeScale(timeScale);
    if (TQPluginsBinding::Instance()->TryShowInterstitialAd(true)) co_await Seconds(1);
    while (DisplayAppPanel::IsShowing()) co_await NextFrame();  // would go with the scene
    BoardManager::Instance()->HideAdBreakBoard();
    // Lowered before the action runs; otherwise an action that asks for a new break would be
    // turned away by the check at the top of TryShowAdBreakWithInterstitial.
    IsTryingShowAdBreakWithInterstitial = false;
    FireAdBreakEndAction();
}

void GameManager::FireAdBreakEndAction() {
    if (const auto action = std::exchange(adBreakAndInterstitialEndAction, nullptr)) action();
}

// Popups at the end of a level

GameManager::PopupTypeEnum GameManager::PopupType() {
    // Only looks at the front of the queue. An entry stays there until PopupTypeShowed removes it,
    // so asking twice gives the same answer.
    if (ReviveController::ItsRevive) return PopupTypeEnum::None;  // the race goes on: offers wait for the next menu
    return waitingPopups.empty() ? PopupTypeEnum::None : waitingPopups.front();
}

// None is never queued: it serves as the order to empty the queue.
void GameManager::SetPopupType(PopupTypeEnum type) {
    if (type == PopupTypeEnum::None)
        waitingPopups.clear();
    else if (waitingPopups.empty() || waitingPopups.back() != type)
        waitingPopups.push_back(type);
}

void GameManager::PopupTypeShowed(PopupTypeEnum type) {
    const auto found = std::ranges::find(waitingPopups, type);
    if (found != waitingPopups.end()) waitingPopups.erase(found);
}

void GameManager::PrepareRateMeOrInterstitial() {
    const auto queueIf = [](bool isDue, PopupTypeEnum type) {
        if (isDue) SetPopupType(type);
    };
    auto* rateMe = RateMeController::Instance();
    auto* bonusLevel = BonusLevelPopup::Instance();
    auto* wheel = FortuneWheelPopup::Instance();
    queueIf(rateMe && rateMe->CanShowRateMe(), PopupTypeEnum::RateMe);
    queueIf(bonusLevel && bonusLevel->CanShowPopup(), PopupTypeEnum::BonusLevel);
    queueIf(wheel && wheel->CanShowPopup(), PopupTypeEnum::FortuneWheel);
    // Entries left over from earlier runs count as well, so the interstitial is asked for only
    // when no popup at all is waiting.
    if (waitingPopups.empty()) TQPluginsBinding::showInterstitialAd = true;
}

// Live-ops mode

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
    // The rest of ButtonLiveOps has finished by the time the camera gets its new state.
    co_await EndOfFrame();
    if (CameraMove* camera = CameraMove::Instance()) camera->SetState(CameraMove::State::startLiveOps);
}

void GameManager::ButtonExitLiveOps(bool playButtonSound) {
    liveOps = false;
    Clock::SetTimeScale(1);
    UpdateCarParameters();
    LevelSelectController::Instance()->DisableLiveOps();
    // Comes after the flag, the time scale and the car's parameters are back to normal, so the
    // restarted level begins with them.
    RestartLevel();
    if (playButtonSound) PlaySfx(SfxManager::ClipType::buttonDown);
}
