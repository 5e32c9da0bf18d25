/*
 * Compares the rotation of each update with the stored one and divides the turn by the frame's
 * time. The first update after enabling only stores a rotation, as there is nothing to compare
 * yet.
 */
#include "game/level/motion/RotateAngularValues.h"

#include "engine/core/Clock.h"

using namespace engine;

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
    // At 0.33 the new measurement weighs 0.67: from 0, a measured 90 gives about 60.
    angularVelocity = smoothing > 0 ? Lerp(angularVelocity, measured, 1 - smoothing) : measured;
    previousRotation = now;
}

DESCRIBE(RotateAngularValues, Component) {
    FIELDS(useLocalRotation, smoothing, useSmoothDeltaTime);
}
