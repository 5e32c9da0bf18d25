/*
 * Adds a change of velocity to a body along the host's forward or right axis.
 */
#include "game/vehicles/triggers/ForceApplier.h"

using namespace engine;

void ForceApplier::Push(const Vector3& velocity) {
    // Looked up once, then kept.
    if (!targetRigidbody) targetRigidbody = Get<Body>();
    if (targetRigidbody) targetRigidbody->AddForce(velocity, ForceMode::VelocityChange);
}

DESCRIBE(ForceApplier, Component) {
    FIELDS(targetRigidbody);
    OPERATIONS(ApplyForwardForce, ApplyRightForce);
}
