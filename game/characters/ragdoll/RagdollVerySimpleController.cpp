#include "game/characters/ragdoll/RagdollVerySimpleController.h"

#include "game/vehicles/car/VehicleEvents.h"

using namespace engine;

void RagdollVerySimpleController::OnCreate() {
    PassengerRagdoll::OnCreate();
    VehicleEvents::OnFirstCollisionEvent.Subscribe(this, &RagdollVerySimpleController::HandleRWDFirstCollision);
    Host()->SetActive(false);
}

void RagdollVerySimpleController::HandleRWDFirstCollision() {
    if (IsBeforeJump()) return;
    for (SceneObject* object : objectsToDisable)
        if (object) object->SetActive(false);
    Host()->SetParent(nullptr);  // else the vehicle itself would win where he flies into the goal
    Host()->SetActive(true);
    TakeVehicleSpeed();
}

DESCRIBE(RagdollVerySimpleController, Component) {
    FIELDS(myVehicleRigid, mainRigid, objectsToDisable);
}
