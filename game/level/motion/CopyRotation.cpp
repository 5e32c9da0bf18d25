/*
 * Rebuilds its object's angles from those of a source object and writes them in one of the two
 * update passes, as `useLateUpdate` chooses. The angles are compared with the last written ones
 * first, so a source at rest causes no writes.
 */
#include "game/level/motion/CopyRotation.h"

using namespace engine;

void CopyRotation::OnUpdate() {
    if (!useLateUpdate) ApplyRotation();
}

void CopyRotation::OnLateUpdate() {
    if (useLateUpdate) ApplyRotation();
}

static bool AreClose(const Vector3& a, const Vector3& b, float degrees) {
    for (int i = 0; i < 3; ++i)
        if (std::fabs(AngleDifference(a[i], b[i])) >= degrees) return false;
    return true;
}

void CopyRotation::ApplyRotation() {
    if (!source) return;
    const Vector3 src = useLocalSpace ? source->LocalAngles() : source->Angles();
    const Vector3 own = useLocalSpace ? Host()->LocalAngles() : Host()->Angles();
    const Vector3 angles{Normalize360(GetMappedAngle(mapToX, src, own.x) * multiplier),
                         Normalize360(GetMappedAngle(mapToY, src, own.y) * multiplier),
                         Normalize360(GetMappedAngle(mapToZ, src, own.z) * multiplier)};
    // The comparison is with the last written angles, not with the object's present ones. A turn
    // made by something else therefore stays until the computed angles change.
    if (lastApplied && AreClose(*lastApplied, angles, EPS)) return;
    if (useLocalSpace)
        Host()->SetLocalAngles(angles);
    else
        Host()->SetAngles(angles);
    lastApplied = angles;
}

float CopyRotation::GetMappedAngle(Axis axis, const Vector3& src, float fallback) {
    // The order of `Axis` matters: X, Y and Z are 1 to 3 and become the indices 0 to 2.
    return axis == Axis::None ? fallback : src[int(axis) - 1];
}

float CopyRotation::Normalize360(float angle) {
    const float rest = Remainder(angle, 360);
    // -90 becomes 270, and 450 becomes 90.
    return rest < 0 ? rest + 360 : rest;
}

ENUM(CopyRotation::Axis, None, X, Y, Z);

DESCRIBE(CopyRotation, Component) {
    FIELDS(source, useLocalSpace, mapToX, mapToY, mapToZ, multiplier, useLateUpdate);
    OPERATIONS(ApplyRotation);
}
