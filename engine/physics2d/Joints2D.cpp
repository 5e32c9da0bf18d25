/*
 * Turns the joint components into library joints. Make builds a definition with what is special to
 * its kind, and Tie adds both bodies and anchors before handing it to the simulation. Settings
 * that may change later are set in Refresh, which the simulation runs before stepping, once the
 * bodies have their masses. Enabling and disabling only sign a joint in and out there.
 */
#include "engine/physics2d/Joints2D.h"

#include "engine/physics2d/Simulation2D.h"

namespace engine {

/// Fills in what all definitions have.
template <class Definition, class Ends>
static b2Joint* Tie(Definition def, const Ends& ends) {
    def.bodyA = ends.own->rigid;
    // Without another body this end is passed on as null, which stands for the world.
    def.bodyB = ends.other ? ends.other->rigid : nullptr;
    def.localAnchorA = ToLibrary(ends.ownAnchor);
    def.localAnchorB = ToLibrary(ends.otherAnchor);
    return Simulation2D::The().Make(def);
}

void Joint2D::OnEnable() {
    Simulation2D::The().Join(*this);
}
void Joint2D::OnDisable() {
    Simulation2D::The().Leave(*this);
}

b2Joint* FixedJoint2D::Make(const Ends& ends) const {
    b2WeldJointDef def;
    // The weld holds this angle. It comes from the first tying, so a joint tied again later turns
    // the bodies back to it.
    def.referenceAngle = ends.angle;
    return Tie(def, ends);
}

b2Joint* HingeJoint2D::Make(const Ends& ends) const {
    b2RevoluteJointDef def;
    def.referenceAngle = ends.angle;
    return Tie(def, ends);
}

b2Joint* SpringJoint2D::Make(const Ends& ends) const {
    return Tie(b2DistanceJointDef(), ends);
}

void SpringJoint2D::Refresh(b2Joint& joint) const {
    auto& rod = static_cast<b2DistanceJoint&>(joint);
    // A frequency of zero or less makes a rod: stiffness and damper stay 0, and the length is held
    // by the limits instead of a spring.
    const bool isStiff = frequency <= 0;
    rod.SetLength(distance);
    rod.SetMinLength(isStiff ? distance : 0);
    rod.SetMaxLength(isStiff ? distance : std::numeric_limits<float>::max());
    float stiffness = 0, damper = 0;
    // Stiffness grows with the masses of both bodies. Two of 1 kg count as 0.5 kg together, so 1
    // Hz gives about 0.5 * 6.28² = 19.7 N/m.
    if (!isStiff) b2LinearStiffness(stiffness, damper, frequency, damping, rod.GetBodyA(), rod.GetBodyB());
    rod.SetStiffness(stiffness);
    rod.SetDamping(damper);
}

b2Joint* WheelJoint2D::Make(const Ends& ends) const {
    b2WheelJointDef def;
    const float angle = suspension.angle * ToRadians;
    // The default of 90 degrees gives about (0, 1), straight up in the own frame. Refresh doesn't
    // touch the axis.
    def.localAxisA = {std::cos(angle), std::sin(angle)};
    return Tie(def, ends);
}

void WheelJoint2D::Refresh(b2Joint& joint) const {
    auto& wheel = static_cast<b2WheelJoint&>(joint);
    float stiffness, damper;
    b2LinearStiffness(stiffness, damper, suspension.frequency, suspension.damping, wheel.GetBodyA(), wheel.GetBodyB());
    wheel.SetStiffness(stiffness);
    wheel.SetDamping(damper);
    wheel.SetMotorSpeed(motor.speed * ToRadians);
    wheel.SetMaxMotorTorque(motor.maxTorque);
    wheel.EnableMotor(useMotor);
}

float WheelJoint2D::JointSpeed() const {
    return joint ? static_cast<b2WheelJoint*>(joint)->GetJointAngularSpeed() * ToDegrees : 0;
}

DESCRIBE(WheelJoint2D::Suspension) {
    FIELDS(frequency, damping, angle);
}
DESCRIBE(WheelJoint2D::Motor) {
    FIELDS(speed, maxTorque);
}
// The library joint and the remembered ends are runtime state and are not listed.
DESCRIBE(Joint2D, Component) {
    FIELDS(connectedBody, anchor, breakForce);
}
DESCRIBE(FixedJoint2D, Joint2D) {}
DESCRIBE(HingeJoint2D, Joint2D) {}
DESCRIBE(SpringJoint2D, Joint2D) {
    FIELDS(distance, frequency, damping);
}
DESCRIBE(WheelJoint2D, Joint2D) {
    FIELDS(suspension, useMotor, motor);
}

}  // namespace engine
