/*
 * Keeps a camera at an offset from its target and turned towards it. Each late update first lets
 * the phase of CameraMove change the goals, then eases the offset, distance and follow speed, and
 * moves and turns the camera last. Event mode and ChangePositionTargetOffset change the same goals
 * between frames.
 */
#include "game/vehicles/cameras/CameraController.h"

#include "game/core/flow/GameManager.h"
#include "game/vehicles/cameras/CameraMove.h"

using namespace engine;

void CameraController::OnStart() {
    if (oldCamera) oldCamera->SetActive(false);
    cameraTriggerDistanceCameraFactor = 1;
}

void CameraController::ChangePositionTargetOffset(const Vector3& offset, bool instant) {
    positionOffsetTarget = offset;
    if (!instant) return;
    positionOffset = offset;
    SetRotation(1);
}

void CameraController::SetRotation(float) {
    const Quaternion goal = Quaternion::Look(currTargetPosition - Position());
    Host()->SetRotation(Slerp(Rotation(), goal, Clock::SmoothFrameTime() * 10 * cameraFollowSpeed));
}

void CameraController::SetPosition(const Vector3& position) {
    // A lower follow speed means a longer lag: 0.02 s at a speed of 1, but 0.2 s at 0.1.
    Host()->SetPosition(
        SmoothDamp(Position(), position, currentVelocityRef, 0.02f / cameraFollowSpeed, Clock::FrameTime()));
}

void CameraController::ShowEventMode(float duration, float cameraFactor) {
    StartRoutine(EventMode(duration, cameraFactor));
}

Routine CameraController::EventMode(float duration, float cameraFactor) {
    cameraTriggerDistanceCameraFactor = cameraFactor;
    followTargetPos = false;
    co_await Seconds(duration);
    cameraFollowSpeed = 0.1f;
    followTargetPos = true;
    cameraTriggerDistanceCameraFactor = 1;
}

void CameraController::OnLateUpdate() {
    if (!target) return;
    const float frameTime = Clock::SmoothFrameTime();
    FollowPhase();
    if (followTargetPos) currTargetPosition = target->Position();
    positionOffset = MoveToward(positionOffset, positionOffsetTarget, frameTime * 10 * positionOffsetSpeed);
    const float distance = distanceCameraFactorTarget * landingDistanceCameraFactor * cameraTriggerDistanceCameraFactor;
    distanceFactor = MoveToward(distanceFactor, distance, distanceFactorSpeed * frameTime / 3);
    cameraFollowSpeed = MoveToward(cameraFollowSpeed, 1.0f, frameTime / 3);
    // After a reset or a skip the camera stays in place but still turns towards the target.
    if (usePos && !GameManager::triggerResetInvoked && !GameManager::skipWasUsed)
        SetPosition(currTargetPosition + positionOffset * distanceFactor);
    if (useRot) SetRotation(1);
}

void CameraController::FollowPhase() {
    const CameraMove* camera = CameraMove::Instance();
    if (!camera) return;
    if (camera->cameraState == CameraMove::State::landing)
        FrameLanding();
    else if (camera->cameraState == CameraMove::State::jump && setDefaultOffsetTargetOnJump)
        positionOffsetTarget = {0, 4, -4};
}

/// Close at first, then a little farther away.
void CameraController::FrameLanding() {
    const float frameTime = Clock::SmoothFrameTime();
    // Sets the starting distance in the first landing frame. From 0.45 it shrinks by 0.15 per
    // second to 0.3, holds there until 2.5 seconds have passed, and is back at 0.45 a second
    // later.
    if (landingTime == 0) distanceCameraFactorTarget = 0.45f;
    landingTime += frameTime;
    const bool isFresh = landingTime < 2.5f;
    distanceCameraFactorTarget = MoveToward(distanceCameraFactorTarget, isFresh ? 0.3f : 0.45f, 0.15f * frameTime);
    // Height and depth keep their goals; only the sideways part moves, towards 1 at first and then
    // back to 0.
    const Vector3 aside(isFresh ? 1 : 0, positionOffsetTarget.y, positionOffsetTarget.z);
    positionOffsetTarget = MoveToward(positionOffsetTarget, aside, frameTime);
    positionOffsetSpeed = distanceFactorSpeed = 2;
}

DESCRIBE(CameraController, Component) {
    FIELDS(oldCamera, target, setDefaultOffsetTargetOnJump, positionOffset, positionOffsetTarget, distanceFactor,
           distanceCameraFactorTarget, usePos, useRot, followTargetPos, positionOffsetSpeed, distanceFactorSpeed);
    OPERATIONS(ChangePositionTargetOffset, ShowEventMode);
}
