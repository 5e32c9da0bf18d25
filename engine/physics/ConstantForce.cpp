/*
 * Hands the four vectors to the Body beside it in each physics step, two in world axes and two in
 * its own; without one nothing happens.
 */
#include "engine/physics/ConstantForce.h"

#include "engine/physics/Body.h"

namespace engine {

void ConstantForce::OnPhysicsStep() {
    Body* body = Get<Body>();
    if (!body) return;
    body->AddForce(force);
    body->AddForce(relativeForce, ForceMode::Force, Space::Own);
    body->AddTorque(torque);
    body->AddTorque(relativeTorque, ForceMode::Force, Space::Own);
}

}  // namespace engine

DESCRIBE(engine::ConstantForce, engine::Component) {
    FIELDS(force, relativeForce, torque, relativeTorque);
}
