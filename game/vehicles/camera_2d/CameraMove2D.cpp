/*
 * Drives a side-view camera rig by a state machine. In each late update the current state sets a
 * target position, and one shared damping step moves the rig towards it; zoom is separate and
 * moves the child along its depth. While there is no body to follow, the frame goes to looking for
 * one, except in a close-up. A close-up remembers the state it interrupts and blocks the sling,
 * and a timed routine undoes both.
 */
#include "game/vehicles/camera_2d/CameraMove2D.h"

#include "engine/core/Clock.h"
#include "engine/input/Input.h"
#include "engine/physics2d/Body2D.h"
#include "engine/render/Camera.h"
#include "engine/ui/ScrollBar.h"
#include "game/core/edition/ProjectTypeHelper.h"
#include "game/core/flow/GameManager.h"
#include "game/core/live_ops/LiveOpsManager.h"
#include "game/core/live_ops/LiveOpsSceneManager.h"
#include "game/level/slingshot/SlingshotController.h"
#include "game/vehicles/ShareOf.h"
#include "game/vehicles/car_2d/CarController.h"

using namespace engine;

static ScrollBar* PanBar() {
    const auto* missions = LiveOpsManager::Instance();
    return missions ? missions->cameraScrollbar : nullptr;
}

static void ShowPanBar(bool on) {
    if (ScrollBar* bar = PanBar()) bar->Host()->SetActive(on);
}

// Being 0 without a live-ops scene, it also makes the pan bar shift nothing in ShowSlingshot.
static float SceneEndX() {
    const auto* scene = LiveOpsSceneManager::Instance();
    return scene ? scene->currentCameraMaxX : 0;
}

void CameraMove2D::OnCreate() {
    SceneSingleton::OnCreate();
    // The rig must have a child: Zoom moves this one, while the rig keeps the depth stored in
    // zPos.
    camTrans = Host()->Child(0);
    cam = Below<Camera>();
    targetPosition = Position();
    targetPosition2D = targetPosition.XY();
    zPos = targetPosition.z;
}

void CameraMove2D::OnStart() {
    if (GameManager::liveOps || ProjectTypeHelper::Is({Edition08})) state = State::slingshot;
}

// What it looks at

void CameraMove2D::SetState(State newState) {
    if (debug) Log::Warning("___SetState to: " + NameOf(newState) + " (old state: " + NameOf(state) + ")");
    state = newState;
    switch (state) {
        case State::follow:
            // Both start from 0 again, so that Follow lets the zoom and the speed build up after
            // another state.
            currentCamDistanceSensitivity = currentCameraMoveSpeed = 0;
            // Without this the smoothed point would set off from where it was last left, not from
            // the car.
            if (targetRigid) targetPosition2D = targetRigid->Position();
            break;
        case State::slingshot:
            ShowPanBar(true);
            break;
        case State::slingshotSceneStart:
            ShowPanBar(false);
            if (const auto* slingshot = SlingshotController::Instance()) {
                targetPosition = {SceneEndX(), slingshot->Position().y, zPos};
                // Jumps to the far end of the level without damping; PanToSlingshot then travels
                // back from there.
                SetPosition(targetPosition);
            }
            break;
        case State::cameraCloseUp:
            break;
    }
}

void CameraMove2D::SetCloseUp(const SceneObject* targetTrans) {
    // Ignoring a second close-up during the first keeps returnToState from becoming cameraCloseUp,
    // which would leave no way back.
    if (state == State::slingshotSceneStart || state == State::cameraCloseUp) return;
    auto* slingshot = SlingshotController::Instance();
    // While the player is aiming, the view stays with the sling, unless the level is already won.
    if (slingshot && slingshot->IsPulled() && !LiveOpsManager::IsWon()) return;
    returnToState = state;
    closeUpPosition = {targetTrans->Position().x, 5, targetTrans->Position().z};
    if (slingshot) slingshot->blockInput = true;
    SetState(State::cameraCloseUp);
    StopRoutine(closeUp);  // of one that ended early
    closeUp = StartRoutine(DisableCloseUp(1.66f));
}

Routine CameraMove2D::DisableCloseUp(float duration) {
    co_await RealSeconds(duration);
    // After a win the picture stays with the last hit. In another state the next car is in the sling already.
    if (state == State::cameraCloseUp && !LiveOpsManager::IsWon()) SetState(returnToState);
    // Input stays blocked once a started game has ended. Before a game starts both flags are
    // false, which doesn't count as over.
    const bool isOver = GameManager::wasInGameplay && !GameManager::inGameplay;
    auto* slingshot = SlingshotController::Instance();
    if (slingshot && !isOver) slingshot->blockInput = false;
}

void CameraMove2D::VehicleWasJumped() {
    if (useCameraDistanceAfterJump) StartRoutine(UpdateCameraDistanceValues());
}

// Each frame covers a part of the remaining way, 14% at 0.02 s. Such steps get ever smaller, so
// the loop stops within 0.05 of both goals and the exact values are set after it.
Routine CameraMove2D::UpdateCameraDistanceValues() {
    do {
        const float share = Clock::FrameTime() * 7;
        cameraDistance0 = Lerp(cameraDistance0, cameraDistance0AfterJump, share);
        cameraDistance1 = Lerp(cameraDistance1, cameraDistance1AfterJump, share);
        co_await NextFrame();
    } while (Distance(cameraDistance0, cameraDistance0AfterJump) > 0.05f ||
             Distance(cameraDistance1, cameraDistance1AfterJump) > 0.05f);
    cameraDistance0 = cameraDistance0AfterJump;
    cameraDistance1 = cameraDistance1AfterJump;
}

// Each frame

void CameraMove2D::OnLateUpdate() {
    if (!targetRigid && state != State::cameraCloseUp) return FindTarget();
    switch (state) {
        case State::follow:
            Follow();
            break;
        case State::slingshot:
            ShowSlingshot();
            break;
        case State::slingshotSceneStart:
            // A touch ends the pan. The damping is left out for this frame, and the slingshot
            // state sets its own target in the next one.
            if (!PanToSlingshot()) return;
            break;
        case State::cameraCloseUp:
            targetPosition = closeUpPosition;
            Zoom(cameraDistance0, 100);
            break;
    }
    SetPosition(
        SmoothDamp(Position(), targetPosition, currentVelocityRef, cameraSmoothDampMaxSpeed, Clock::FrameTime()));
}

/// The sling names its cars itself.
void CameraMove2D::FindTarget() {
    if (ProjectTypeHelper::Is({Edition08})) return;
    const auto* car = CarController::Instance();
    if (!car || !car->carRigid) return;
    targetRigid = car->carRigid;
    // Only following snaps to the car; the other states work out their own targets.
    if (state != State::follow) return;
    // Each level starts at a height of its own.
    targetPosition2D = ClampCameraPos(targetRigid->Position());
    targetPosition = Vector3(targetPosition2D, zPos);
    SetPosition(targetPosition);
}

// Rises to the goal and never lowers a value. A frame counts for 0.02 s at most, so a long one
// can't make the ramp jump. At 2 per second a goal of 6 takes 3 seconds from 0.
static void Grow(float& value, float goal, float perSecond) {
    const float frameTime = Clamp(Clock::UnscaledFrameTime(), 0.0f, 0.02f);
    if (value < goal) value = std::min(value + frameTime * perSecond, goal);
}

void CameraMove2D::Follow() {
    Grow(currentCamDistanceSensitivity, camDistanceSensitivity, 0.005f);
    Grow(currentCameraMoveSpeed, cameraMoveSpeed, 2);
    Grow(currentDistanceMoveSpeed, distanceMoveSpeed, 2);
    const float share = Clock::FrameTime() * currentCameraMoveSpeed;
    // The velocity is smoothed before use, because both the look-ahead and the zoom hang on it and
    // would jerk at each bump.
    currentTargetSpeed = Lerp(currentTargetSpeed, targetRigid->Velocity(), share);
    const float speed = currentTargetSpeed.Length();
    // Looks one metre ahead for each metre per second, up to the limit: with a limit of 5, a speed
    // of 3 gives 3 and a speed of 12 gives 5.
    const Vector2 ahead = Normalized(currentTargetSpeed) * std::min(speed, maxDeltaSpeedMagnitude);
    targetPosition2D = ClampCameraPos(Lerp(targetPosition2D, targetRigid->Position() + ahead, share));
    targetPosition = Vector3(targetPosition2D, zPos);
    Zoom(Lerp(cameraDistance0, cameraDistance1, speed * currentCamDistanceSensitivity), currentDistanceMoveSpeed);
}

Vector2 CameraMove2D::ClampCameraPos(Vector2 pos2D) {
    // The lower limits follow the actual zoom, not the wanted one. A depth of -12 with a far depth
    // of -20 gives 0.6, so they lie 60% of the way from near to far.
    farShare = ShareOf(camTrans->LocalPosition().z, cameraDistance1.z, farShare);
    const Vector2 minBounds = Lerp(minBounds0, minBounds1, farShare);
    // The minimum is applied last, so it wins where the two limits cross.
    return {std::max(std::min(pos2D.x, maxBounds.x), minBounds.x),
            std::max(std::min(pos2D.y, maxBounds.y), minBounds.y)};
}

void CameraMove2D::ShowSlingshot() {
    // Grows by 1 per second and stops at 2, so the picture ends 12 units ahead of the sling. A bar
    // at 0.5 in a level ending at 80 adds another 40.
    slingshotPosFactor = std::min(slingshotPosFactor + Clock::FrameTime(), 2.0f);
    if (const auto* slingshot = SlingshotController::Instance()) {
        const ScrollBar* bar = PanBar();
        const float panned = bar ? bar->Value() * SceneEndX() : 0;
        targetPosition = slingshot->Position() + Vector3(slingshotPosFactor * 6 + panned, 0);
        targetPosition.z = zPos;
    }
    Zoom(Lerp(cameraDistance0, cameraDistance1, slingshotPosFactor), 100);
}

bool CameraMove2D::PanToSlingshot() {
    const auto* slingshot = SlingshotController::Instance();
    // Without a sling the goal is the present target, so the distance is 0 and the state changes
    // at once.
    const float goal = slingshot ? slingshot->Position().x : targetPosition.x;
    targetPosition.z = zPos;
    // Moves 24 units per second and hands over within 10 units of the sling: from 100 units away
    // that takes 90 / 24 = 3.75 seconds.
    if (std::fabs(targetPosition.x - goal) > 10)
        targetPosition.x = MoveToward(targetPosition.x, goal, 24 * Clock::FrameTime());
    else
        SetState(State::slingshot);
    if (!Input::Pointer().down) return true;
    SetState(State::slingshot);
    return false;
}

void CameraMove2D::Zoom(const Vector3& goal, float speed) {
    // Only the depth is eased; x and y take the goal's values at once. At a speed of 100, a frame
    // of 0.01 s covers the whole way.
    const float z = Lerp(camTrans->LocalPosition().z, goal.z, Clock::FrameTime() * speed);
    camTrans->SetLocalPosition({goal.x, goal.y, z});
}

// For others

float CameraMove2D::CameraDistanceZ() const {
    return std::fabs(camTrans->Position().z);
}

Vector3 CameraMove2D::UpWorldBound() const {
    const Vector3 eye = cam->Position();
    // The height grows with the distance from the plane z = 0. For an eye at z = -20 and a field
    // of view of 60 degrees it is 20 * 0.29 / 0.5 = 11.6 above the eye.
    return {eye.x, eye.y - eye.z * 0.29f / std::fabs(std::sin(cam->fieldOfView / 2 * ToRadians))};
}

ENUM(CameraMove2D::State, follow, slingshot, slingshotSceneStart, cameraCloseUp);

DESCRIBE(CameraMove2D, Component) {
    FIELDS(debug, minBounds0, minBounds1, maxBounds, camDistanceSensitivity, maxDeltaSpeedMagnitude, cameraDistance0,
           cameraDistance1, useCameraDistanceAfterJump, cameraDistance0AfterJump, cameraDistance1AfterJump,
           cameraMoveSpeed, distanceMoveSpeed, cameraSmoothDampMaxSpeed);
}
