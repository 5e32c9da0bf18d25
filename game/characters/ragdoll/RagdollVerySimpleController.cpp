/*
 * Keeps a passenger hidden until the vehicle's first collision after the jump, then swaps it for
 * the objects shown so far and lets it take over the vehicle's speed.
 */
#include "game/characters/ragdoll/RagdollVerySimpleController.h"

#include "game/vehicles/car/VehicleEvents.h"

using namespace engine;

void RagdollVerySimpleController::OnCreate() {
    PassengerRagdoll::OnCreate();
    // Subscribed before the host is switched off, since this handler switches it on again.
    VehicleEvents::OnFirstCollisionEvent.Subscribe(this, &RagdollVerySimpleController::HandleRWDFirstCollision);
    Host()->SetActive(false);
}

void RagdollVerySimpleController::HandleRWDFirstCollision() {
    if (IsBeforeJump()) return;
    for (SceneObject* object : objectsToDisable)
        if (object) object->SetActive(false);
    if (leavesVehicle) Host()->SetParent(nullptr);
    Host()->SetActive(true);
    TakeVehicleSpeed();
}

DESCRIBE(RagdollVerySimpleController, Component) {
    FIELDS(myVehicleRigid, mainRigid, objectsToDisable, leavesVehicle);
}
