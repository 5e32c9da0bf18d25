/*
 * Turns objects in three ways: by a fixed step each update, by measuring a turn without causing
 * one, and by copying the angles of another object. The first two keep their state from OnCreate
 * or from the update before. CopyRotation runs ApplyRotation from one of its two update hooks,
 * which reads the source, maps and scales each axis, and writes the result only when it has
 * changed enough.
 */
#include "engine/core/Clock.h"
#include "engine/math/Random.h"
#include "game/level/motion/CopyRotation.h"
#include "game/level/motion/RotateAngularValues.h"
#include "game/level/motion/RotateConstant.h"

using namespace engine;

void RotateConstant::OnCreate() {
    Random& random = Random::Shared();
    if (randSpeed) {
        angleSpeed = random.Range(minSpeed, maxSpeed);
        if (randSign) angleSpeed *= Sign(random.Range(-1.0f, 1.0f));
    }
    if (randStartPos) Host()->Turn(axis1 * random.Range(minMaxStartPos.x, minMaxStartPos.y));
}

void RotateConstant::OnUpdate() {
    Host()->Turn(axis1 * angleSpeed);
}

void RotateAngularValues::OnUpdate() {
    const Quaternion now = useLocalRotation ? Host()->LocalRotation() : Rotation();
    if (!previousRotation) {
        previousRotation = now;
        return;
    }
    const float seconds = useSmoothDeltaTime ? Clock::SmoothFrameTime() : Clock::FrameTime();
    if (seconds < 0.0001f) return;
    Vector3 axis;
    float degrees;
    (previousRotation->Inverse() * now).ToAxisAngle(axis, degrees);
    const Vector3 measured = Host()->DirectionToLocal(axis * degrees / seconds);
    angularVelocity = smoothing > 0 ? Lerp(angularVelocity, measured, 1 - smoothing) : measured;
    previousRotation = now;
}

void CopyRotation::OnUpdate() {
    // useLateUpdate picks one of the two hooks, so the frame's updates apply the rotation once,
    // not twice.
    if (!useLateUpdate) ApplyRotation();
}
void CopyRotation::OnLateUpdate() {
    if (useLateUpdate) ApplyRotation();
}

// One axis at or beyond the limit is enough to make the two sets of angles differ.
static bool AreClose(const Vector3& a, const Vector3& b, float degrees) {
    for (int i = 0; i < 3; ++i)
        if (std::fabs(AngleDifference(a[i], b[i])) >= degrees) return false;
    return true;
}

void CopyRotation::ApplyRotation() {
    if (!source) return;
    const Vector3 src = useLocalSpace ? source->LocalAngles() : source->Angles();
    // The own angles serve as the fallback for axes mapped to None; they are read in the same
    // space as the source's.
    const Vector3 own = useLocalSpace ? Host()->LocalAngles() : Host()->Angles();
    const Vector3 angles{Normalize360(GetMappedAngle(mapToX, src, own.x) * multiplier),
                         Normalize360(GetMappedAngle(mapToY, src, own.y) * multiplier),
                         Normalize360(GetMappedAngle(mapToZ, src, own.z) * multiplier)};
    // Compares with what was last written, not with the source's previous angles, so slow turns
    // add up until they reach EPS and are then applied. The first call has no lastApplied and
    // always writes.
    if (lastApplied && AreClose(*lastApplied, angles, EPS)) return;
    if (useLocalSpace)
        Host()->SetLocalAngles(angles);
    else
        Host()->SetAngles(angles);
    lastApplied = angles;
}

float CopyRotation::GetMappedAngle(Axis axis, const Vector3& src, float fallback) {
    // None is 0 and the axes follow it, so the index is one less: Y is 2 and reads src[1].
    return axis == Axis::None ? fallback : src[int(axis) - 1];
}

// Brings an angle into one turn from 0 up: 450 gives 90, and -90 leaves a negative rest that
// becomes 270.
float CopyRotation::Normalize360(float angle) {
    const float rest = Remainder(angle, 360);
    return rest < 0 ? rest + 360 : rest;
}

DESCRIBE(RotateConstant, Component) {
    FIELDS(angleSpeed, axis1, randSpeed, randSign, minSpeed, maxSpeed, randStartPos, minMaxStartPos);
}
DESCRIBE(RotateAngularValues, Component) {
    FIELDS(useLocalRotation, smoothing, useSmoothDeltaTime);
}
ENUM(CopyRotation::Axis, None, X, Y, Z);
DESCRIBE(CopyRotation, Component) {
    FIELDS(source, useLocalSpace, mapToX, mapToY, mapToZ, multiplier, useLateUpdate);
    OPERATIONS(ApplyRotation);
}
