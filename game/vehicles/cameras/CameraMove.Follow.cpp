// One frame of following: where the rig goes, how it turns and what the camera sees.
#include "game/vehicles/cameras/CameraMove.h"
#include "game/level/goals/FinishTarget.h"
#include "game/level/math_gates/MathMultiplierController.h"
#include "game/level/volumes/StartingPlayerLocation.h"
#include "game/racing/track_race/GameplayAnimController.h"
#include "game/vehicles/ShareOf.h"
#include "game/vehicles/cameras/PlayerInSight.h"

using namespace engine;

/// The menu can be seen some frames before vehicle and rider are there: it shows the place where they will stand.
static void WaitForPlayer(CameraMove& camera) {
    const auto* start = StartingPlayerLocation::Instance();
    if (start && camera.cameraState == CameraMove::State::start)
        camera.SetPosition(start->Position() + camera.deltaPos);
}

void CameraMove::OnLateUpdate() {
    if (!cam) return;
    if (!target) return WaitForPlayer(*this);
    currentTargetPosition = target->Position() + deltaPos;
    FollowFlightProgress();
    // In a race the camera finds its own place on the road. The rig that carries it goes first, or it would bring the
    // camera nearer to the racer, and the more so the longer a frame takes.
    const bool rigGoesFirst = updatePos && cameraState == State::start && ProjectTypeHelper::IsRacingGroup();
    if (rigGoesFirst) UpdatePosMethod();
    if (!FramePhase()) return;
    if (ProjectTypeHelper::Is(RigOffset))
        EaseOffset(targetCamTransLocalPosition, Clock::FrameTime() * camLocalPosSpeed);
    if (updateRot) Turn();
    if (updatePos && !rigGoesFirst) UpdatePosMethod();
    if (shake && cameraState != State::finish) ShakeOnce();
    EaseView();
    ShowPlayer();
}

/// Gliders are seen from closer and closer on their way to the level's end.
void CameraMove::FollowFlightProgress() {
    if (!ProjectTypeHelper::Is(ProjectTypeHelper::GliderGroup | EditionSet{Edition20})) return;
    if (!isEndPosAvailable || cameraState != State::flying) {
        deltaPos.y = Lerp(deltaPos.y, 0, 2 * Clock::FrameTime());
        return;
    }
    posFactor_0_1 = ShareOf(currentTargetPosition.z - jumpPos.z, endPos.z - jumpPos.z, posFactor_0_1);
    deltaPos.y = endDeltaPosY * Clamp01(posFactor_0_1);
    if (useFovTargetCurve) {
        targetFieldOfView = fovTargetCurve.Evaluate(posFactor_0_1);
    } else if (posFactor_0_1 > 0.65f && !isCloserFieldOfView) {
        isCloserFieldOfView = true;
        targetFieldOfView = 90;
        speedFieldOfViewChange = 0.33f;
    }
}

/// False when the phase needs a body to follow and there is none: the camera stands still.
bool CameraMove::FramePhase() {
    const bool needsBody = cameraState == State::start || cameraState == State::downhill ||
                           cameraState == State::closeToTarget || cameraState == State::afterClick;
    if (needsBody && !targetRigid) return false;
    switch (cameraState) {
        case State::start:
            FrameStart();
            break;
        case State::downhill:
            FrameDownhill();
            break;
        case State::beforeJump:
            break;
        case State::jump:
        case State::landing:
            FrameFlight();
            break;
        case State::flying:
            FrameFlying();
            break;
        case State::finish:
            FrameFinish();
            break;
        case State::startLiveOps:
            FrameLiveOps();
            break;
        case State::closeToTarget:
            FrameCloseToTarget();
            break;
        case State::afterClick:
            FrameAfterClick();
            break;
    }
    return true;
}

void CameraMove::Turn() {
    if (useCustomLookAtTarget)
        LookAt(customLookAtTargetPos, useCustomTargetUp ? customLookAtTargetPosUp : Vector3::Up);
    else if (lookAtTarget)
        LookAt(target->Position(), Vector3::Up);
    else
        SetRotation(Slerp(Rotation(), targetRotation, speed * 0.25f * Clock::FrameTime()));

    const bool isAtGoal = FinishTarget::IsDone && cameraState == State::finish && !ProjectTypeHelper::IsPlaneGroup();
    if (isAtGoal && AngleBetween(Rotation(), targetRotation) < 15) updateRot = false;
}

/// The camera itself turns, not the rig.
void CameraMove::LookAt(const Vector3& point, const Vector3& up) {
    targetRotation = Quaternion::Look(point - camTrans->Position(), up) * Quaternion::Euler(lookAtOffset);
    camTrans->SetRotation(Slerp(camTrans->Rotation(), targetRotation, lookAtSpeed * Clock::FrameTime()));
}

void CameraMove::EaseView() {
    float& view = cam->fieldOfView;
    view = Lerp(view, targetFieldOfView, Clock::FrameTime() * speedFieldOfViewChange);
    if (std::fabs(view - targetFieldOfView) <= 0.05f) view = targetFieldOfView;
}

void CameraMove::ShowPlayer() {
    if (!sight) sight = Host()->GetOrAdd<PlayerInSight>();
    if (blackPlane && blackPlane->IsActive()) return cam->ResetEye();  // it hangs before the camera itself
    // Where the rig has stopped, the player may go on.
    sight->Look(*cam, *target, updatePos ? cameraState : State::finish);
}

void CameraMove::UpdatePosMethod() {
    const float frameTime = Clock::FrameTime();
    if (!useLerpUpdatePosMethod) {
        SetPosition(SmoothDamp(Position(), currentTargetPosition, currentVelocityRef, cameraMoveSmoothTime, frameTime));
        return;
    }
    // Above 1 there is no root of what is left of the way.
    const float left = std::max(1 - CameraLerpSpeed, 0.0f);
    const float share = useLerpSimpleSpeed ? frameTime * CameraLerpSpeed : 1 - std::pow(left, 30 * frameTime);
    SetPosition(Lerp(Position(), currentTargetPosition, share));
}

void CameraMove::HardSetPositionToTarget() {
    if (target) HardSetPositionTo(target->Position());
}

void CameraMove::HardSetPositionTo(const Vector3& position) {
    currentTargetPosition = position;
    SetPosition(position);
    currentVelocityRef = {};
    camTrans->SetAngles({0, 0, 1});
    cam->fieldOfView = targetFieldOfView * 1.35f;
}

/// A revived racer goes on at speed: the camera must be there at once.
void CameraMove::SetPositionForGameplayAfterRevive() {
    static constexpr EditionSet SeesFromBehind{Edition35, Edition40, Edition43, Edition45, Edition47, Edition49};
    const auto* race = GameplayAnimController::Instance();
    if (!race) return;
    if (target && ProjectTypeHelper::Is({Edition33})) {  // its rig turns with the racer, the camera never on the rig
        SetPosition(target->Position() + deltaPos);
        SetRotation(target->Rotation() * Quaternion::Euler(rotationEuler0));
        return camTrans->SetLocalPosition(GetDeltaVector1());
    }
    const Vector3 offset = ProjectTypeHelper::Is(SeesFromBehind) ? Vector3(0, 5, -8) : Vector3(0, 2, -1);
    const Vector3 place = race->GetPositionForCamera(offset * ZoomOut + customDeltaVector);
    SetPosition(target ? target->Position() + deltaPos : place);
    camTrans->SetPosition(place);  // the rig leans: an offset from it would end below the road
    customLookAtTargetPos = race->GetCurrentPlayerPos();
    targetRotation = Quaternion::Look(customLookAtTargetPos - camTrans->Position());
    camTrans->SetRotation(targetRotation);
}

void CameraMove::SetFinishTargetCameraPos(const Vector3& position) {
    static constexpr EditionSet LooksHigher =
        ProjectTypeHelper::RacingGroup | EditionSet{Edition02, Edition07, Edition12, Edition14, Edition15,
                                                    Edition18, Edition22, Edition26, Edition32, Edition33};
    finishTargetCameraPos = position;
    if (ProjectTypeHelper::Is(LooksHigher)) finishTargetCameraPos.y += 1.75f;
}

void CameraMove::SetFinishTargetCameraRot(const Quaternion& rotation) {
    finishTargetRotationEuler = rotation.Angles();
}

float CameraMove::SpeedShare() const {
    return Clamp01(targetRigid->Velocity().Length() * velocityMagnitudeRotationFactor);
}

Vector3 CameraMove::RotationAtSpeed() const {
    const bool seesGates = MathMultiplierController::IsInstanceNotNull();  // they are read from higher up
    const Vector3 atRest = seesGates ? Vector3(-50, 0, 0) : rotationEuler0;
    const Vector3 atSpeed = seesGates ? Vector3(-35, 0, 0) : rotationEuler1;
    Vector3 angles = Lerp(atRest, atSpeed, SpeedShare());
    angles.y = target->Angles().y;
    return angles;
}

void CameraMove::EaseOffset(const Vector3& goal, float share) {
    camTrans->SetLocalPosition(Lerp(camTrans->LocalPosition(), goal, share));
}

void CameraMove::AimInWorld() {
    targetRotation = Quaternion::Euler(currentRotationEuler + triggerRotateAdd);
}

void CameraMove::AimFromTarget() {
    targetRotation = target->Rotation() * Quaternion::Euler(currentRotationEuler + triggerRotateAdd);
}

Vector3 CameraMove::Tilt() const {
    return {currentRotationEuler.x, 0, currentRotationEuler.z};
}

void CameraMove::AimAlongTarget() {
    targetRotation = target->Rotation() * Quaternion::Euler(Tilt() + triggerRotateAdd);
}
