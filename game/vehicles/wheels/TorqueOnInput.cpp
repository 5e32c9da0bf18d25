/*
 * Pushes the body and spins the wheel bodies while the pointer is held, provided canUse is set and
 * no key is down. Wheels in wheelsZeroXZ are put back on their axle even when the pointer is not
 * held. The spin limit is written to the wheels at creation and again when
 * SetWheelsMaxAngularVelocity changes it.
 */
#include "game/vehicles/wheels/TorqueOnInput.h"

#include "engine/input/Input.h"
#include "engine/physics/Physics.h"
#include "game/vehicles/input/KeyboardHandler.h"

using namespace engine;

void TorqueOnInput::OnCreate() {
    // This is a setting of the whole physics, not of this vehicle alone.
    Physics::bounceThreshold = 5;
    bodyRigid = Below<Body>();
    LimitSpin();
}

void TorqueOnInput::SetWheelsMaxAngularVelocity(float maxAngularVelocity) {
    // Differences of up to 0.005 count as no change, so repeated calls with the same value leave
    // the bodies alone.
    if (std::abs(maxAngularVelocity - wheelMaxAngularVelocity) <= 0.005f) return;
    wheelMaxAngularVelocity = maxAngularVelocity;
    LimitSpin();
}

void TorqueOnInput::LimitSpin() {
    for (Body* wheel : wheels)
        if (wheel) wheel->maxSpin = wheelMaxAngularVelocity;
}

void TorqueOnInput::OnUpdate() {
    if (!canUse || KeyboardHandler::IsKeyDown) return;
    for (Body* wheel : wheelsZeroXZ)
        if (wheel) KeepOnAxle(*wheel);
    if (!Input::Pointer().held) return;
    if (bodyRigid && forwardForce > 0.01f)
        bodyRigid->AddForce({0, 0, forwardForce}, ForceMode::Acceleration, Space::Own);
    for (Body* wheel : wheels)
        if (wheel) wheel->AddTorque(addTorque, useCustomForce ? customForce : ForceMode::Acceleration, Space::Own);
}

void TorqueOnInput::KeepOnAxle(Body& wheel) const {
    const SceneObject* parent = wheel.Host()->Parent();
    const Vector3 place = parent ? parent->PointToLocal(wheel.Position()) : wheel.Position();
    Vector3 kept = place;
    // Drift is measured in the parent's space and for each axis apart: with a threshold of 0.15, x
    // at 0.2 snaps to 0 while z at 0.1 stays. Height is left free.
    if (std::abs(place.x) > wheelsZeroTreshold) kept.x = 0;
    if (std::abs(place.z) > wheelsZeroTreshold) kept.z = 0;
    wheel.MoveTo(parent ? parent->PointToWorld(kept) : kept);
}

DESCRIBE(TorqueOnInput, engine::Component) {
    FIELDS(canUse, forwardForce, wheelMaxAngularVelocity, addTorque, wheels, wheelsZeroTreshold, wheelsZeroXZ,
           useCustomForce, customForce);
}
