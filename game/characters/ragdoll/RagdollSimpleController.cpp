/*
 * Carries a dummy along as triggers and kinematic bodies until something enters one of its shapes
 * after the jump, then makes it physical and parts it from the vehicle. OnCreate routes the
 * entries of all shapes to HandleTriggerEnter, which makes the switch. The static queries report
 * whether a dummy that can win has been thrown and is still moving.
 */
#include "game/characters/ragdoll/RagdollSimpleController.h"

#include "game/core/flow/GameManager.h"
#include "game/level/volumes/SlowMotionZone.h"
#include "game/level/volumes/TriggerListener.h"
#include "game/vehicles/VehicleLayers.h"
#include "game/vehicles/car/RearWheelDrive.h"
#include "game/vehicles/damage/CarDamageController.h"

using namespace engine;

void RagdollSimpleController::OnCreate() {
    PassengerRagdoll::OnCreate();
    for (Collider* shape : AllBelow<Collider>()) {
        colls.push_back(shape);
        shape->Host()->GetOrAdd<TriggerListener>()->OnTriggerEnterHandle.Subscribe(
            this, &RagdollSimpleController::HandleTriggerEnter);
    }
    // Must follow the loop: it works on colls, which would still be empty before.
    SetRigidbodyPhysic(false);
}

void RagdollSimpleController::SetRigidbodyPhysic(bool enable) {
    physicEnabled = enable;
    for (Collider* shape : colls)
        if (shape) shape->isTrigger = !enable;
    for (Body* body : rigids)
        if (body) body->kinematic = !enable;
    if (!enable) return;
    // Comes after the bodies have stopped being kinematic, as a kinematic body does not take on a
    // speed given to it.
    TakeVehicleSpeed();
    Layers::SetCollide(Host()->layer, VehicleLayers::CarLayerValue(), true);
    // As a child it would still be carried along by the vehicle's transform.
    Host()->SetParent(nullptr);
}

void RagdollSimpleController::HandleTriggerEnter() {
    // Several limbs can enter something at once; only the first entry makes the switch and starts
    // the slow motion.
    if (physicEnabled || IsBeforeJump()) return;
    SetRigidbodyPhysic(true);
    if (canTriggerWin) StartRoutine(SlowMotionZone::SlowDown(1, 0.1f), "SlowMotionCoro", WhenHidden::GoOn);
}

const RagdollSimpleController* RagdollSimpleController::ThrownAtGoal() {
    const auto* dummy = FindFirst<RagdollSimpleController>();
    // The main body is checked here, so IsThrownOff can read its velocity without a test of its
    // own.
    return dummy && dummy->canTriggerWin && dummy->physicEnabled && dummy->mainRigid ? dummy : nullptr;
}

bool RagdollSimpleController::IsThrownOff() {
    static constexpr float still = 3;  // metres per second
    const auto* dummy = ThrownAtGoal();
    return dummy && dummy->mainRigid->Velocity().Length() > still;
}

void RagdollSimpleController::PrepareForShredd(const Vector3& shredderPos, const Quaternion& shredderRot,
                                               bool endGame) {
    if (mainRigid) {
        mainRigid->kinematic = true;
        mainRigid->useGravity = false;
    }
    for (Collider* shape : colls)
        if (shape) shape->SetEnabled(false);
    if (rearWheelDrive && rearWheelDrive->carDamageController)
        rearWheelDrive->carDamageController->DetachAllParts(
            Lerp(mainRigid ? mainRigid->Position() : Position(), shredderPos, 0.2f));
    StartRoutine(RearWheelDrive::ShredderParticles(shredderPos, shredderRot), "ShredderParticles");
    if (endGame && rearWheelDrive) rearWheelDrive->DoEndGame(false);
}

DESCRIBE(RagdollSimpleController, Component) {
    FIELDS(myVehicleRigid, mainRigid, canTriggerWin);
    OPERATIONS(SetRigidbodyPhysic, HandleTriggerEnter);
}
