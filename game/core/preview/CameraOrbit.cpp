/*
 * Turns a camera around its target. Dragging adds to two velocities, which turn the angles each
 * frame and then fade, so the camera glides on after the button is let go. The pose is built anew
 * from angles and distance.
 */
#include "game/core/preview/CameraOrbit.h"

#include "engine/core/Clock.h"
#include "engine/physics/Physics.h"
#include "game/core/utils/InputWrapper.h"

using namespace engine;

namespace {

float ClampAngle(float angle, float low, float high) {
    // One turn is taken off before clamping: with limits of -20 and 80, -370 becomes -10 and not
    // -20.
    if (angle < -360) angle += 360;
    if (angle > 360) angle -= 360;
    return Clamp(angle, low, high);
}

}  // namespace

void CameraOrbit::OnStart() {
    yaw = Host()->Angles().y;
    pitch = Host()->Angles().x;
    if (auto* body = Get<Body>()) body->frozen |= Freeze::Rotation;
}

void CameraOrbit::OnLateUpdate() {
    if (!target) return;
    if (InputWrapper::GetMouseButton(0)) {
        horizontalVelocity += xSpeed * InputWrapper::GetAxis("Mouse X") * distance * 0.02f;
        verticalVelocity += ySpeed * InputWrapper::GetAxis("Mouse Y") * 0.02f;
    }
    yaw += horizontalVelocity;
    pitch = ClampAngle(pitch - verticalVelocity, yMinLimit, yMaxLimit);

    distance = Clamp(distance - 5 * InputWrapper::GetAxis("Mouse ScrollWheel"), distanceMin, distanceMax);
    if (const auto wall = Physics::Line(target->Position(), Position())) distance -= wall->distance;

    const Quaternion rotation = Quaternion::Euler(pitch, yaw, 0);
    Host()->SetPose(target->Position() + rotation * Vector3(0, 0, -distance), rotation);

    // At 0.02 seconds and a smoothTime of 2, 0.96 of the velocity is left. The clamp keeps a long
    // frame from turning it round.
    const float rest = 1 - Clamp01(Clock::FrameTime() * smoothTime);
    horizontalVelocity *= rest;
    verticalVelocity *= rest;
}

DESCRIBE(CameraOrbit, Component) {
    FIELDS(target, distance, xSpeed, ySpeed, yMinLimit, yMaxLimit, distanceMin, distanceMax, smoothTime);
}
