/*
 * Per-frame components that tie an object's pose or size to something else: its own path, the
 * camera, the steering, the player or two end points. They don't depend on each other; each reads
 * its source and writes its own object's transform. Where the source can't be found, the object is
 * left as it was for that frame.
 */
#include "engine/core/Clock.h"
#include "engine/render/Camera.h"
#include "game/characters/ragdoll/RagdollController.h"
#include "game/core/flow/GameManager.h"
#include "game/core/flow/ObjectWrapper.h"
#include "game/level/motion/DistanceScaler.h"
#include "game/level/motion/LookAtCamera.h"
#include "game/level/motion/LookAtForward.h"
#include "game/level/motion/RopeBetweenTransforms.h"
#include "game/level/motion/SkyboxSphere.h"
#include "game/level/motion/SteeringFlaps.h"
#include "game/vehicles/car/RearWheelDrive.h"

using namespace engine;

void LookAtForward::OnUpdate() {
    // Measured from the last turn, not from the last frame. With a threshold of 0.01 and steps of
    // 0.004 the way grows to 0.004, 0.008 and 0.012, so the third frame turns the object.
    const Vector3 way = Position() - lastPos;
    if (way.Length() <= tresholdPosToSetRot) return;  // slow movement adds up
    const Quaternion target = Quaternion::Look(way, Host()->Up());
    SetRotation(Blend(Rotation(), target, Clock::SmoothFrameTime() * rotationLerpSpeed));
    lastPos = Position();
}

void LookAtCamera::OnUpdate() {
    const Camera* camera = Camera::Main();
    if (!camera) return;
    const Vector3 sight = camera->Position() - Position();
    SetRotation(Quaternion::Look(invert ? -sight : sight, up));
}

void SteeringFlaps::OnCreate() {
    rwd = Above<RearWheelDrive>();
    const Vector3 rest = Host()->LocalAngles();
    // The two ends lie equally far from the rest pitch: a rest of 10 and an angle of 30 give -20
    // and 40. An input of 0 selects the first, 1 the second, and 0.5 the rest position.
    q0 = Quaternion::Euler(rest - Vector3(maxAngleXWhenTurnLeft, 0));
    q1 = Quaternion::Euler(rest + Vector3(maxAngleXWhenTurnLeft, 0));
}

void SteeringFlaps::OnUpdate() {
    if (rwd) Host()->SetLocalRotation(Blend(q0, q1, rwd->targetInputRotationNorm()));
}

static SceneObject* FindPlayer() {
    // The rider comes first, and the vehicle is used just when no rider is found. The result is
    // null without either.
    if (auto* rider = ObjectWrapper::FindObjectOfType<RagdollController>()) return rider->Target();
    auto* vehicle = ObjectWrapper::FindObjectOfType<RearWheelDrive>();
    return vehicle ? vehicle->Host() : nullptr;
}

void SkyboxSphere::OnUpdate() {
    // The search is repeated each frame until it finds someone; following starts a frame later.
    if (!target) {
        target = FindPlayer();
        return;
    }
    SetPosition(target->Position());
    // After a win the sphere stays at the place it has just been given.
    if (GameManager::win) SetEnabled(false);
}

void DistanceScaler::OnUpdate() {
    const RagdollController* rider = RagdollController::Ins.Get();
    if (!rider) return;
    const float distance = Distance(rider->position(), Position());
    // The distance to the rider is taken as a share of the object's own distance from the origin.
    const float share = distance > 0 ? distance / Position().Length() : 0;
    const float scale = Lerp(baseScale, maxScale, share);
    Host()->SetLocalScale({scale, scale, scale});
}

void RopeBetweenTransforms::OnLateUpdate() {
    if (!startPoint || !endPoint) return;
    const Vector3 start = startPoint->PointToWorld(startPointOffset);
    const Vector3 end = endPoint->PointToWorld(endPointOffset);
    const Vector3 way = end - start;
    const float length = way.Length();
    // Ends this close give no usable direction, and the division by the length below needs one
    // that isn't zero. The rope keeps its last pose.
    if (length < 0.0001f) return;
    Host()->SetPose(ropePivotInCenter ? (start + end) / 2 : start, Quaternion::Look(way / length));
    // A mesh with its pivot in the centre reaches out both ways, so half the length is enough: 6
    // between the ends gives 3 to each side of the middle.
    const float meshLength = ropePivotInCenter ? length / 2 : length;
    Host()->SetLocalScale({ropeThickness, ropeThickness, meshLength * lengthMultiplier});
}

DESCRIBE(LookAtForward, Component) {
    FIELDS(rotationLerpSpeed, tresholdPosToSetRot);
}
DESCRIBE(LookAtCamera, Component) {
    FIELDS(invert, up);
}
DESCRIBE(SteeringFlaps, Component) {
    FIELDS(maxAngleXWhenTurnLeft);
}
DESCRIBE(SkyboxSphere, Component) {
    FIELDS(target);
}
DESCRIBE(DistanceScaler, Component) {
    FIELDS(baseScale, maxScale);
}
DESCRIBE(RopeBetweenTransforms, Component) {
    FIELDS(startPoint, endPoint, startPointOffset, endPointOffset, ropeThickness, lengthMultiplier, ropePivotInCenter);
}
