/*
 * Puts a wheel on its body actor's list when enabled and takes it off when disabled. WheelSet
 * walks that list in each step and writes the ground, drop and spin that the getters here read.
 */
#include "engine/physics/Wheel.h"

#include "engine/physics/WheelSet.h"

namespace engine {

float Wheel::Grip::At(float slip) const {
    // With the default forward grip a slip of 0.6 lies halfway from 0.4 to 0.8 and gives 0.875.
    return slip <= peakSlip ? peak : LerpFree(peak, slide, InverseLerp(peakSlip, slideSlip, slip));
}

Wheel::~Wheel() {
    OnDisable();
}

void Wheel::OnEnable() {
    body = Above<Body>();
    BodyActor* actor = body ? Simulation::The().Join(*body) : nullptr;
    if (!actor || std::ranges::find(actor->wheels, this) != actor->wheels.end()) return;
    actor->wheels.push_back(this);
    // A body with wheels may not fall asleep; the last wheel to leave lifts this again.
    actor->rigid.forceActivationState(DISABLE_DEACTIVATION);
}

void Wheel::OnDisable() {
    isGrounded = false;
    ground = {};
    if (!body || !body->Actor()) return;
    std::erase(body->Actor()->wheels, this);
    if (body->Actor()->wheels.empty()) body->Actor()->rigid.forceActivationState(ACTIVE_TAG);
}

float Wheel::CarriedMass() const {
    return body && body->Actor() ? WheelSet::CarriedMass(*body->Actor(), *this) : 0;
}

Wheel::Pose Wheel::VisiblePose() const {
    const SceneObject& node = *Host();
    // The rightmost turn acts first: the wheel spins about its axle, then steers.
    return {node.Position() - node.Up() * drop,
            node.Rotation() * Quaternion::Euler(0, steerAngle, 0) * Quaternion::Euler(spinAngle, 0, 0)};
}

}  // namespace engine

DESCRIBE(engine::Wheel::Spring) {
    FIELDS(spring, damper, target);
}
DESCRIBE(engine::Wheel::Grip) {
    FIELDS(peakSlip, peak, slideSlip, slide);
}
DESCRIBE(engine::Wheel, engine::Component) {
    FIELDS(radius, travel, spring, forceHeight, steerAngle, motorTorque, brakeTorque, forwardGrip, sideGrip);
}
