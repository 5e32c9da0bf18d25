/*
 * Fires for the first collider on the car layer and then stays spent, because nothing here clears
 * triggered. Bodies and objects from the lists are switched first, and Change then overwrites the
 * chosen values of the entering body. A collider without a body still uses up the one shot.
 */
#include "game/level/volumes/TriggerRigidbody.h"

#include "engine/physics/Collider.h"
#include "game/core/ui/AnimLists.h"
#include "game/level/PlayerTests.h"

using namespace engine;

void TriggerRigidbody::OnTriggerEnter(Collider& other) {
    if (triggered || !IsOnCarLayer(other)) return;
    triggered = true;
    for (Body* body : enableRigidbodies)
        if (body) body->kinematic = false;
    // An object that already has a body keeps it and only gets the interpolation.
    for (SceneObject* object : addRigidbodies)
        if (object) object->GetOrAdd<Body>()->interpolation = Interpolation::Interpolate;
    SetAllActive(enableObjects, true);
    SetAllActive(disableObjects, false);
    if (Body* body = other.AttachedBody()) Change(*body);
}

void TriggerRigidbody::Change(Body& body) const {
    if (changeMass) body.mass = newMass;
    if (changeVelocity) body.SetVelocity(newVelocity);
    if (changeDrag) body.drag = newDrag;
    if (changeAngularDrag) body.angularDrag = newAngularDrag;
}

DESCRIBE(TriggerRigidbody, Component) {
    FIELDS(enableRigidbodies, addRigidbodies, enableObjects, disableObjects, changeMass, newMass, changeVelocity,
           newVelocity, changeDrag, newDrag, changeAngularDrag, newAngularDrag);
}
