/*
 * Puts this camera in place of the gameplay camera for a level and gives the picture back at the
 * end. TakeOver runs first, with updates switched off, until the player and CameraMove exist; then
 * it starts Open and switches updates on. The shared state is delta: the opening, the take-off
 * blend and the finish drift write it, and OnUpdate eases the position towards target plus delta.
 * EndFlight and ShowGameplayCamera undo what was hidden, and repeated calls of either do nothing.
 */
#include "game/vehicles/cameras/CameraPOV.h"

#include "engine/input/Input.h"
#include "engine/ui/Canvas.h"
#include "game/characters/ragdoll/RagdollController.h"
#include "game/core/flow/GameManager.h"
#include "game/core/levels/LevelSelectController.h"
#include "game/core/ui/StartLogoController.h"
#include "game/level/goals/SceneTarget.h"
#include "game/vehicles/CurrentVehicle.h"
#include "game/vehicles/cameras/CameraMove.h"
#include "game/vehicles/car/RearWheelDrive.h"

using namespace engine;

/// The level starts before its vehicle is loaded, and a rider may get its body later still.
static bool IsPlayerThere() {
    const RearWheelDrive* vehicle = CurrentVehicle();
    return vehicle && (!vehicle->ragdollController || vehicle->ragdollController->ragdollMainRigid);
}

static bool IsAfterJump() {
    const RearWheelDrive* vehicle = CurrentVehicle();
    return GameManager::inGameplay && vehicle && vehicle->afterJump;
}

void CameraPOV::OnStart() {
    StartRoutine(TakeOver());
}

/// The level may close before the run is over, even during the opening; what was hidden for it outlives it.
void CameraPOV::OnDestroy() {
    EndFlight();
    ShowGameplayCamera();
}

// Clearing replaced turns a second call into a no-op, as when OnDestroy follows HandBack.
void CameraPOV::ShowGameplayCamera() {
    if (replaced) replaced->SetEnabled(true);
    replaced = nullptr;
}

// Leaves target as it is while the rider has no main body, so OnUpdate can simply call it again
// each frame until one turns up.
void CameraPOV::TrySetTarget() {
    const RearWheelDrive* vehicle = CurrentVehicle();
    const RagdollController* rider = vehicle ? vehicle->ragdollController.Get() : nullptr;
    if (rider && rider->ragdollMainRigid) target = rider->ragdollMainRigid->Host();
}

bool CameraPOV::IsWaitingBoard() const {
    const auto* boards = BoardManager::Instance();
    return boards && std::ranges::count(waitOnBoards, boards->CurrentBoard()) > 0;
}

// An empty list keeps the flag that the scene set. Otherwise a level beyond the list gets no
// flight, and a nonzero entry allows it only while the level has no attempts yet.
void CameraPOV::DecideOpening() {
    const auto& levels = playAnimFromSceneTargetToPlayerOnFirstAttemptAtLevelIndex;
    if (levels.empty()) return;
    const size_t level = LevelSelectController::CurrentLevelIndex();
    if (level >= levels.size())
        playAnimFromSceneTargetToPlayer = false;
    else if (levels[level])
        playAnimFromSceneTargetToPlayer = GameManager::Instance() && GameManager::Instance()->AttemptsPerLevel() == 0;
}

Routine CameraPOV::TakeOver() {
    DecideOpening();
    SetEnabled(false);
    if (!myCam) myCam = Get<Camera>();
    defaultRotation = Rotation();
    afterHitRotation = Quaternion::Euler(afterHitRotationEuler);
    while (!IsPlayerThere()) co_await NextFrame();
    while (!CameraMove::Instance()) co_await RealSeconds(0.1);
    // Needed before BeginAtGoal, which places the camera relative to target.
    TrySetTarget();
    replaced = CameraMove::Instance()->cam;
    if (replaced) replaced->SetEnabled(false);
    // Comes before the waits, so that the camera already stands at the goal while a splash screen
    // or board is up.
    if (playAnimFromSceneTargetToPlayer) BeginAtGoal();
    while (waitForSplashScreen && StartLogoController::IsShowed) co_await NextFrame();
    while (IsWaitingBoard()) co_await NextFrame();
    // The player may have moved during the waits: jump to the offset instead of easing there.
    if (target) SetPosition(target->Position() + delta);
    // Runs with or without the flight, so delta goes from startCameraDelta0 to startCameraDelta1
    // in both cases.
    StartRoutine(Open());
    SetEnabled(true);
}

void CameraPOV::BeginAtGoal() {
    const RearWheelDrive* vehicle = CurrentVehicle();
    // Turns an offset from the goal into one from the player. With the vehicle at (0, 2, 0) and
    // the goal at (0, 0, 100), (12, 1, 0) becomes (12, -1, 100), which leads from the vehicle to
    // (12, 1, 100). It overwrites the field, so a second call would add the distance again.
    if (vehicle && SceneTarget::Ins) startCameraDelta0 -= vehicle->Position() - SceneTarget::Ins->Position();
    delta = startCameraDelta0;
    if (target) SetPosition(target->Position() + delta);
    ShowCanvases(false);
}

void CameraPOV::ShowCanvases(bool on) {
    for (Canvas* canvas : playAnimFromSceneTargetToPlayerCanvasToDisabled)
        if (canvas) canvas->SetEnabled(on);
}

/// The way from one offset to the other, cut short by the take-off.
Routine CameraPOV::Open() {
    startRotattionFactor = 0;
    while (startRotattionFactor < 1 && hitTime <= 0) {
        // Aims at 1.01 because easing towards 1 itself would only creep up on it and the loop
        // would hang on. At speed 6 and 60 frames a second the gap shrinks by a tenth per frame,
        // and 1 is passed after 44 frames, about 0.7 s.
        startRotattionFactor = Lerp(startRotattionFactor, 1.01f, Clock::FrameTime() * startCameraAnimSpeed);
        delta = Lerp(startCameraDelta0, startCameraDelta1, startRotattionFactor);
        co_await NextFrame();
    }
    // Only TiltUp sets hitTime; the rest of the way is then skipped.
    if (hitTime > 0) delta = startCameraDelta1;
    lerpToNormalRotation = true;
    EndFlight();
}

// The flag guards the canvases: they are switched on once, and not at all when no flight was due.
void CameraPOV::EndFlight() {
    if (!playAnimFromSceneTargetToPlayer) return;
    playAnimFromSceneTargetToPlayer = false;
    ShowCanvases(true);
}

void CameraPOV::OnUpdate() {
    if (disableObjectOnInput && Input::Pointer().held) return HandBack();
    const CameraMove* camera = CameraMove::Instance();
    const bool isAtFinish = camera && camera->cameraState == CameraMove::State::finish;
    // Latched, so that the finish behaviour goes on even if CameraMove leaves its finish state.
    finishState = finishState || isAtFinish;
    if (!target) TrySetTarget();
    if (!target) return;

    // Lets the camera come to rest during a reset: from speed 3 it stops following after 0.375 s.
    if (GameManager::triggerResetInvoked) speed = MoveToward(speed, 0.0f, 8 * Clock::FrameTime());
    SetPosition(Lerp(Position(), target->Position() + delta, speed * Clock::FrameTime()));
    if (finishState) return dontSwitchToNormalCamAtGameplayEnd ? DriftToFinish() : HandBack();
    TurnFreely();
    if (allwaysLookAtTargetAndIgnoreFixedRotationAfterStartRotation)
        LookAtPlayer();
    else if (rotateToUpAfterHit && afterHitRotationFactor < 1 && IsAfterJump())
        TiltUp();
}

/// A touch may come during the opening, which ends with the object.
void CameraPOV::HandBack() {
    EndFlight();
    ShowGameplayCamera();
    Host()->SetActive(false);
}

/// Both ways may end before their goals: their speeds fade.
void CameraPOV::DriftToFinish() {
    const float frameTime = Clock::UnscaledFrameTime();
    // Eases towards -0.1 and stops at 0, so the rate really reaches zero. A rate of 0.66 is gone
    // after about 20 s, by which time delta has moved some 4.6 m at most.
    const auto fade = [frameTime](float& rate) { rate = std::max(Lerp(rate, -0.1f, 0.1f * frameTime), 0.0f); };
    delta = MoveToward(delta, afterFinishDelta, finishDeltaChangeSpeed * frameTime);
    fade(finishDeltaChangeSpeed);
    myCam->fieldOfView = MoveToward(myCam->fieldOfView, afterFinishFOV, finishFOVChangeSpeed * frameTime);
    fade(finishFOVChangeSpeed);
}

// Before gameplay the view is fixed on the player; afterwards it returns to the rotation that the
// scene gave it. That easing never quite arrives, so it counts as done within one degree.
void CameraPOV::TurnFreely() {
    if (!GameManager::inGameplay) return Host()->LookAt(target->Position());
    if (!lerpToNormalRotation) return;
    SetRotation(Slerp(Rotation(), defaultRotation, 4 * Clock::FrameTime()));
    lerpToNormalRotation = AngleBetween(Rotation(), defaultRotation) > 1;
}

void CameraPOV::LookAtPlayer() {
    if (IsAfterJump()) BlendAfterHit();
    // The fourth power holds the view on the goal for long: halfway through the opening the point
    // has covered only 0.0625 of the way to the player.
    Vector3 point = target->Position();
    if (playAnimFromSceneTargetToPlayer && SceneTarget::Ins)
        point = Lerp(SceneTarget::Ins->Position(), point, std::pow(startRotattionFactor, 4.0f));
    Host()->LookAt(point);
}

// The first call notes the take-off, and the tilt waits out the delay from there. With the
// defaults it runs from 1.7 s to about 2.7 s after the take-off.
void CameraPOV::TiltUp() {
    if (hitTime < 0) hitTime = Clock::Time();
    if (Clock::Time() <= hitTime + rotateToUpAfterHitDelay) return;
    SetRotation(Slerp(defaultRotation, afterHitRotation, afterHitRotationFactor));
    BlendAfterHit();
}

void CameraPOV::BlendAfterHit() {
    // Starts from the current delta, not from a stored one, so the growing factor compounds and
    // the offset arrives well before the factor reaches 1.
    delta = Lerp(delta, afterHitDelta, afterHitRotationFactor);
    afterHitRotationFactor += Clock::FrameTime() * rotateToUpAfterHitSpeed;
}

DESCRIBE(CameraPOV, Component) {
    FIELDS(waitForSplashScreen, waitOnBoards, disableObjectOnInput, speed, delta,
           playAnimFromSceneTargetToPlayerOnFirstAttemptAtLevelIndex, playAnimFromSceneTargetToPlayer,
           playAnimFromSceneTargetToPlayerCanvasToDisabled, startCameraDelta0, startCameraDelta1, startCameraAnimSpeed,
           allwaysLookAtTargetAndIgnoreFixedRotationAfterStartRotation, rotateToUpAfterHit, rotateToUpAfterHitSpeed,
           rotateToUpAfterHitDelay, afterHitRotationEuler, afterHitDelta, dontSwitchToNormalCamAtGameplayEnd,
           afterFinishDelta, afterFinishFOV, finishFOVChangeSpeed, finishDeltaChangeSpeed, myCam);
}
