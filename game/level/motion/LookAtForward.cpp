/*
 * Blends its object's rotation towards its direction of movement, keeping its present up direction
 * as the reference.
 */
#include "game/level/motion/LookAtForward.h"

#include "engine/core/Clock.h"

using namespace engine;

void LookAtForward::OnUpdate() {
    const Vector3 way = Position() - lastPos;
    if (way.Length() <= tresholdPosToSetRot) return;  // slow movement adds up
    const Quaternion target = Quaternion::Look(way, Host()->Up());
    SetRotation(Blend(Rotation(), target, Clock::SmoothFrameTime() * rotationLerpSpeed));
    // Moved on just after a turn, which lets short steps sum up to the threshold.
    lastPos = Position();
}

DESCRIBE(LookAtForward, Component) {
    FIELDS(rotationLerpSpeed, tresholdPosToSetRot);
}
