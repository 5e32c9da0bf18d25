/*
 * Gives every body in a list the same change of velocity when the car layer first enters. AddForce
 * can also be called as a scene operation; it sets triggered but does not test it.
 */
#include "game/level/volumes/TriggerAddForce.h"

#include "game/level/PlayerTests.h"

using namespace engine;

void TriggerAddForce::OnTriggerEnter(Collider& other) {
    if (!triggered && IsOnCarLayer(other)) AddForce();
}

void TriggerAddForce::AddForce() {
    triggered = true;
    for (Body* body : rigidsToAddForce) {
        if (!body) continue;
        body->kinematic = false;
        body->AddForce(forceToAdd, ForceMode::VelocityChange);
    }
}

DESCRIBE(TriggerAddForce, Component) {
    FIELDS(rigidsToAddForce, forceToAdd);
    OPERATIONS(AddForce);
}
