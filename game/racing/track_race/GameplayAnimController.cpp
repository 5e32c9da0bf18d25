/*
 * Runs the player's race from the scene's start to the finish. OnCreate prepares the road,
 * restores a revived race and takes over the selected car. After that OnLateUpdate advances the
 * timer, reads the pointer, lets the base class move the racer on and then leads the camera. Jumps
 * and pit stops override the pointer's speed, and the end of the run settles the places before the
 * goal is hit.
 */
#include "game/racing/track_race/GameplayAnimController.h"

#include "engine/core/Clock.h"
#include "engine/input/Input.h"
#include "game/core/edition/ProjectTypeHelper.h"
#include "game/economy/result/ResultScreenManager.h"
#include "game/level/goals/SceneTarget.h"
#include "game/racing/RaceTimeText.h"
#include "game/racing/steering/TransformMoveOnInput.h"
#include "game/racing/track_race/OpponentIndicatorController.h"
#include "game/racing/track_race/ReviveController.h"
#include "game/vehicles/cameras/CameraMove.h"
#include "game/vehicles/car/RearWheelDrive.h"
#include "game/vehicles/hud/DistanceManager.h"

using namespace engine;

GameplayAnimController* GameplayAnimController::Instance() {
    // The runner race gets null even if such an object is in its scene, so callers must check.
    if (ProjectTypeHelper::Is(ProjectTypeHelper::RunnerRace)) return nullptr;
    if (!instance) instance = FindFirst<GameplayAnimController>();
    return instance;
}

void GameplayAnimController::OnCreate() {
    // The first one created stays the instance; a later one does not replace it.
    if (!instance && !ProjectTypeHelper::Is(ProjectTypeHelper::RunnerRace)) instance = this;
    // Has to come first: measuring the bends and adding the camera sampler both go through
    // gameAnim.
    CheckAnimFields();
    CalculateAnimRotation(false);
    AddCameraSampler();
    BaseAnimController::OnCreate();
    // Must run before the roster gets playerSpawnLocalPos below, because a revive shifts it.
    ResumeRace();
    NewCarCounterManager::SelectedCarEvent.Subscribe(this, &GameplayAnimController::SelectedCar);
    auto* roster = NewCarCounterManager::Instance();
    if (!roster) return;
    roster->UpdateTemplateLoaderParent(playerParent, playerSpawnLocalPos, true);
    // A car loaded before the subscription raises no event for this object any more, so it is
    // taken over by hand.
    if (roster->IsCarLoaded) SelectedCar(roster->SelectedCarSettings());
}

void GameplayAnimController::CheckAnimFields() {
    if (!gameAnim) gameAnim = Get<ClipPlayer>();
}

/// The clock goes on, and the player too: the opponents' line is a place to the side that is surely free.
void GameplayAnimController::ResumeRace() {
    if (!ReviveController::ItsRevive) return;
    SetRaceTimer(ReviveController::ReviveClock);
    if (auto* results = ResultScreenManager::Instance()) results->totalReward = ReviveController::ReviveReward;
    const auto* opponent = FindFirst<OpponentGameplayAnimController>();
    if (!opponent) return;
    // ReviveTime counts from the start of the race, the clip from its own beginning: 18 s with a
    // start time of 2 s in a clip of 40 s is 0.5.
    const float progress = (ReviveController::ReviveTime + startTime) / AnimLength();
    // The spawn position lies inside the scaled parent, so the shift is divided by its scale: 3 to
    // the side at a scale of 1.5 becomes 2.
    const float x = opponent->GetLocalPosShiftInX(progress) / playerParent->LocalScale().x;
    ReviveController::RevivePlayerX = x;
    playerSpawnLocalPos.x += x;
}

// The settings are not read; the car comes from the roster. Until the roster has one, playerObject
// stays as it was.
void GameplayAnimController::SelectedCar(const NewCarCounterManager::CarSettings&) {
    const auto* roster = NewCarCounterManager::Instance();
    const RearWheelDrive* car = roster ? roster->CarScript() : nullptr;
    if (!car) return;
    playerObject = car->Host();
    auto* steering = car->Get<TransformMoveOnInput>();
    if (canRotateToDirection && steering) steering->canRotate = false;  // the racer turns the vehicle
}

// The race

void GameplayAnimController::SetRaceTimer(float seconds) {
    // Number and text are both stored before the event, so a listener that asks RaceTimer or
    // RaceTimerText gets the new values.
    raceTimer = seconds;
    raceTimerText = RaceTimeText(seconds);
    OnRaceTimerEvent.Raise(raceTimer, raceTimerText);
}

void GameplayAnimController::OnLateUpdate() {
    SetRaceTimer(raceTimer + Clock::FrameTime());
    ReadInput();
    BaseAnimController::OnLateUpdate();
    // Comes after the base step, so the camera is led by the values which that step leaves behind.
    LeadCamera();
    auto* meter = setPlayerDistanceIndicator ? DistanceManager::Instance() : nullptr;
    if (meter) meter->SetPlayerDistance(CurrentNormalizedTime);
}

void GameplayAnimController::GameplayStop() {
    auto* camera = disableCameraPosAtEnd ? CameraMove::Instance() : nullptr;
    if (camera) camera->updatePos = false;
}

void GameplayAnimController::OnPlayerCrashed() {
    // Whoever is thrown from one wreck into another goes on before the first.
    if (auto* revive = ReviveController::Instance(); revive && isPlayingAnim) revive->SaveReviveTime();
    // A camera that turns with the vehicle would turn over with it.
    if (auto* camera = CameraMove::Instance(); camera && !useCustomCameraLookAtTarget) camera->updateRot = false;
    BaseAnimController::OnPlayerCrashed();
}

/// A fast kart gets past the goal between two frames: then nothing but the end of the road ends its run.
void GameplayAnimController::OnAnimStop(bool gameWinStatus) {
    // Taken before the base call, so it tells how the racer came in and not what that call leaves.
    // A racer who was no longer playing, or who lost, neither settles the places nor hits the
    // goal.
    const bool finishes = isPlayingAnim && gameWinStatus;
    BaseAnimController::OnAnimStop(gameWinStatus);
    // The last ranking may be a frame old: whoever is in counts before those who still race.
    if (auto* places = OpponentIndicatorController::Instance(); places && finishes) places->SetPlayerPositions();
    SceneTarget* goal = SceneTarget::Ins;
    if (finishes && goal) goal->ForceHitTarget();
}

void GameplayAnimController::SlowDown(float slowDownPercent) {
    // The multiplier scales the trigger's share: 0.5 with a multiplier of 0.8 slows down by 0.4.
    BaseAnimController::SlowDown(slowDownTriggerMultiplier * slowDownPercent);
}

// Fast while the screen is held

void GameplayAnimController::ReadInput() {
    // Jumps and pit stops set their own speed. A press or release during them is skipped here,
    // which is why the setters below ask the pointer again when they end.
    if (!isPlayingAnim || isInGameJumpActive || isInPreJumpStatus || isInPitStopArea) return;
    const PrimaryPointer pointer = Input::Pointer();
    // Only a change of the pointer sets a new target. If press and release fall into one frame,
    // the held state decides.
    if (pointer.down || pointer.up) ChangeSpeedByInput(pointer.held, false);  // both come in a long frame
}

void GameplayAnimController::ChangeSpeedByInput(bool isFast, bool force) {
    if (!useInputToPlay) return;
    // Held takes x and released takes y, by default the full target speed and 0.75 of it. The
    // default start value can only apply when released.
    ChangeIncreaseSpeedTarget(isFast ? inputDownUpPercentage.x : inputDownUpPercentage.y,
                              !isFast && inputDownUseDefaultStartValue, force);
}

void GameplayAnimController::SetPitStopArea(bool status, bool isPlayerAhead) {
    BaseAnimController::SetPitStopArea(status, isPlayerAhead);
    // Fast inside the area, held or not. On leaving, the pointer decides again, and the change is
    // forced both times.
    ChangeSpeedByInput(status || Input::Pointer().held, true);
}

void GameplayAnimController::SetPreJumpStatus(bool status) {
    BaseAnimController::SetPreJumpStatus(status);
    // Only the beginning sets a speed; when the jump itself ends, SetInGameJumpStatus goes back to
    // the pointer.
    if (status) ChangeSpeedByInput(true, false);
}

void GameplayAnimController::SetInGameJumpStatus(bool status) {
    BaseAnimController::SetInGameJumpStatus(status);
    ChangeSpeedByInput(status || Input::Pointer().held, false);
}

// The camera

void GameplayAnimController::LeadCamera() const {
    static constexpr EditionSet FollowsRoad{Edition33, Edition35, Edition38, Edition40,
                                            Edition43, Edition45, Edition47, Edition49};
    auto* camera = CameraMove::Instance();
    if (!camera) return;
    const bool followsRoad = ProjectTypeHelper::Is(FollowsRoad);
    const float turn = followsRoad ? GameplayAngularVelocity.y : PlayerAngularVelocity.y;
    const float highestTurn = followsRoad ? 55 : 165;  // degrees per second; more is a jerk
    if (cameraAngularToPosFactor > 1e-6f && std::abs(turn) < highestTurn)
        camera->customDeltaVector = {-cameraAngularToPosFactor * turn, 0, 0};
    SetCustomLookAtTargetCamera();
}

void GameplayAnimController::SetCustomLookAtTargetCamera() const {
    if (auto* camera = CameraMove::Instance())
        camera->SetCustomLookAtTarget(useCustomCameraLookAtTarget, GetPositionForCameraRotation(cameraLocalPosShift),
                                      playerParent->Up());
}

Vector3 GameplayAnimController::GetPositionForCamera(const Vector3& addLocalPos) const {
    // After the end the camera hangs on this object itself, whatever the position settings say.
    if (IsLevelEnd) return AddLocalPosToTrans(*Host(), addLocalPos);
    return usePlayerPosForCamera ? GetCurrentPlayerPos(addLocalPos, useCustomCameraAnimForPos)
                                 : GetCurrentGameplayPos(addLocalPos, useCustomCameraAnimForPos);
}

Vector3 GameplayAnimController::GetPositionForCameraRotation(const Vector3& addLocalPos) const {
    // Once the race is over there is no road ahead to look at, so the target is the player.
    if (IsLevelEnd) return GetCurrentPlayerPos(addLocalPos, useCustomCameraAnimForRot);
    if (cameraGamePosShiftSecondsForRot <= 0.001f)
        return usePlayerPosForCameraRot ? GetCurrentPlayerPos(addLocalPos, useCustomCameraAnimForRot)
                                        : GetCurrentGameplayPos(addLocalPos, useCustomCameraAnimForRot);
    // Two seconds ahead in a clip of 40 s are 0.05, so 0.5 becomes 0.55. Near the end the sum may
    // pass 1; SampleAnimation then stops at the last point of the road.
    const float ahead = CurrentNormalizedTime + cameraGamePosShiftSecondsForRot / AnimLength();
    if (!usePlayerPosForCameraRot) return GetAnimationPosition(ahead, addLocalPos);
    // Adding the player's local position keeps the target as far to the side as the vehicle is.
    return GetAnimationPosition(ahead, addLocalPos + GetCurrentPlayerLocalPos(), false, useCustomCameraAnimForRot);
}

DESCRIBE(GameplayAnimController, BaseAnimController) {
    FIELDS(gameAnimSampler, maxUpgrade, maxUpgradeAfterLoop, addUpgradeForFastAnim, speedCurveMultiplier, speedCurve,
           steeringCurveMultiplier, steeringFactorCurve, accelerationCurve, useInputToPlay, inputDownUpPercentage,
           inputDownUseDefaultStartValue, slowDownTriggerMultiplier, allowIncreaseSpeedDownhill,
           increaseSpeedDownhillFactor, allowIncreaseSpeedUphill, increaseSpeedUphillFactor, setPlayerDistanceIndicator,
           roationCurveSample, roationCurveAngleEpsilon, rotationCurveY, disableCameraPosAtEnd,
           cameraAngularToPosFactor, usePlayerPosForCamera, useCustomCameraAnimForPos, useCustomCameraLookAtTarget,
           usePlayerPosForCameraRot, useCustomCameraAnimForRot, cameraLocalPosShift, cameraGamePosShiftSecondsForRot);
}
