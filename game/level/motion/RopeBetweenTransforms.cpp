/*
 * Places and scales its host in the late update so that the rope spans both points; while either
 * is missing, the last pose stays.
 */
#include "game/level/motion/RopeBetweenTransforms.h"

using namespace engine;

void RopeBetweenTransforms::OnLateUpdate() {
    if (!startPoint || !endPoint) return;
    const Vector3 start = startPoint->PointToWorld(startPointOffset);
    const Vector3 end = endPoint->PointToWorld(endPointOffset);
    const Vector3 way = end - start;
    const float length = way.Length();
    // Points this close give no direction, and way / length would divide by almost zero.
    if (length < 0.0001f) return;
    Host()->SetPose(ropePivotInCenter ? (start + end) / 2 : start, Quaternion::Look(way / length));
    // A centred mesh is already 2 long: points 4 m apart need a scale of 2, or 4 with the pivot at
    // the end.
    const float meshLength = ropePivotInCenter ? length / 2 : length;
    Host()->SetLocalScale({ropeThickness, ropeThickness, meshLength * lengthMultiplier});
}

DESCRIBE(RopeBetweenTransforms, Component) {
    FIELDS(startPoint, endPoint, startPointOffset, endPointOffset, ropeThickness, lengthMultiplier, ropePivotInCenter);
}
