/*
 * Launches the vehicle off a ramp in two halves. TriggerNow opens the ramp's end, turns the
 * vehicle and hands the rider its extra force and torque; TriggerAfter notes the take-off velocity
 * and may start a routine that speeds the vehicle up once the rider is off. The flags isTriggered
 * and isAfterTriggered are static, so the ramps of a level share them and one jump counts in a
 * run. OnStart has to come first, as it clears the flags and gathers the shapes.
 */
#include "game/vehicles/triggers/JumpTrigger.h"

#include "game/characters/ragdoll/RagdollController.h"
#include "game/core/utils/Extensions.h"
#include "game/level/props/KinematicRigid.h"
#include "game/racing/track_race/GameplayAnimController.h"
#include "game/vehicles/CurrentVehicle.h"
#include "game/vehicles/car/RearWheelDrive.h"
#include "game/vehicles/car/VehicleMotion.h"

using namespace engine;

/// From the racer's own axes, in a race.
static Vector3 FromRacer(const Vector3& vector) {
    if (!GameplayAnimController::IsInstanceNotNull()) return vector;
    return GameplayAnimController::Instance()->ConvertCurrentPlayerPosToForce(vector);
}

void JumpTrigger::OnStart() {
    // Under Edition05 colliders stays empty and kinematicRigid null, so ReleaseRampEnd then
    // changes just the shapes in disableTriggers.
    if (!ProjectTypeHelper::Is({Edition05})) CollectShapes();
    DelayDisableWheelForFlyingAnimation = delayDisableWheelForFlyingAnimation;
    isTriggered = isAfterTriggered = false;
}

void JumpTrigger::CollectShapes() {
    for (Collider* shape : GetAll<Collider>()) {
        shape->isTrigger = true;
        colliders.emplace_back(shape);
        // Tested after the shape is stored, so the first one is taken in either case.
        if (!grabAllColliders) break;
    }
    kinematicRigid = Get<KinematicRigid>();
    if (kinematicRigid) kinematicRigid->SetAsSpecialForJumpTrigger();
}

void JumpTrigger::ReleaseRampEnd() {
    if (kinematicRigid)
        kinematicRigid->EnableRigid(Position(), true, true);
    else
        for (Collider* shape : colliders)
            if (shape) shape->SetEnabled(false);

    const auto makeSolid = [](Collider& shape) { shape.isTrigger = false; };
    for (Collider* shape : colliders) {
        if (!shape || !disableIsTriggerOnCollider) continue;
        // Without a kinematicRigid the shapes were switched off a moment ago, so one that is to
        // turn solid must be enabled again.
        shape->SetEnabled(true);
        makeSolid(*shape);
    }
    for (Collider* shape : disableTriggers)
        if (shape) makeSolid(*shape);
}

void JumpTrigger::TriggerNow() {
    // A later call in the same run, also on another ramp, brings no events and no launch but still
    // opens that ramp's end. The flag is set before the events, so a listener that calls back in
    // ends here too.
    if (isTriggered) return ReleaseRampEnd();
    isTriggered = true;
    OnTriggeredEvent.Raise();
    OnJumpEvent.Raise();
    ReleaseRampEnd();
    TurnVehicle();
    if (RagdollController* rider = RagdollController::Ins) PrepareRider(*rider);
}

void JumpTrigger::TurnVehicle() {
    const RearWheelDrive* vehicle = CurrentVehicle();
    if (!vehicle || !vehicle->rigid) return;
    if (forcePlayerRotation) vehicle->rigid->TurnTo(Rotation());
    if (forcePlayerAngularVelocity) StartRoutine(SpinVehicle(vehicle->rigid));
}

Routine JumpTrigger::SpinVehicle(Ref<Body> body) {
    // The spin is set anew each frame for one second, so that collisions and drag can't wear it
    // down. The body is tested each time because it may be destroyed meanwhile.
    const double end = Clock::Time() + 1;
    while (body && Clock::Time() < end) {
        body->SetSpin(playerAngularVelocity);
        co_await NextFrame();
    }
}

void JumpTrigger::PrepareRider(RagdollController& rider) const {
    if (ignoreStartVelocity) rider.SetIgnoreStartVelocity(true);
    // At 20 m/s and a multiplier of {1, 1} this gives 20 * 1 * 1.5 = 30. It is added to both
    // bounds below, so it shifts the range of the force without widening it.
    const Vector3 own = addCurrentVelocity
                            ? VehicleMotion::Velocity() * Extensions::Random(addCurrentVelocityMultiplier) * 1.5f
                            : Vector3();
    if (useCustomAddTorque) rider.SetCustomAddTorque(minCustomAddTorque, maxCustomAddTorque);
    if (useCustomAddForce || addCurrentVelocity)
        rider.SetCustomAddForce(own + FromRacer(minCustomAddForce), own + FromRacer(maxCustomAddForce));
}

void JumpTrigger::TriggerAfter() {
    if (isAfterTriggered) return;
    // Taken before the events and the wait, since the vehicle's speed may change by the time
    // AddedVelocity needs it.
    rwdVelocityAtJump = VehicleMotion::Velocity();
    isAfterTriggered = true;
    OnAfterTriggeredEvent.Raise();
    OnAfterJumpEvent.Raise();
    for (Collider* shape : colliders) OnAfterTriggeredColliderEvent.Raise(shape);
    if (Host()->IsActive() && (addVelocityToVehicle || addCurrentVelocityToVehicle))
        StartRoutine(WaitForRagdollUnparent(), "WaitForRagdollUnparent");
}

Routine JumpTrigger::WaitForRagdollUnparent() {
    const Ref<RearWheelDrive> vehicle = CurrentVehicle();
    const Ref<RagdollController> rider = vehicle ? vehicle->ragdollController : nullptr;
    // Holds the extra speed back until the rider's ragdoll runs on its own, plus one more frame
    // end. Without a rider the speed is added at once.
    if (rider) {
        while (rider && !rider->physicRagdollEnabled) co_await EndOfFrame();
        co_await EndOfFrame();
    }
    // Tested again because the vehicle may have gone during the wait.
    if (!vehicle || !vehicle->rigid) co_return;
    vehicle->rigid->SetVelocity(vehicle->rigid->Velocity() + FromRacer(AddedVelocity()));
}

Vector3 JumpTrigger::AddedVelocity() {
    Vector3 velocity;
    if (addCurrentVelocityToVehicle)
        velocity = rwdVelocityAtJump * Extensions::Random(addCurrentVelocityToVelMultiplier);
    if (!addVelocityToVehicle) return velocity;
    if (!addVeloctyRandoms.empty()) {
        // The draw overwrites addVelocityValue, so the value set for the level counts only while
        // the list is empty.
        const VectorRange& range = addVeloctyRandoms[Random::Shared().Range(0, int(addVeloctyRandoms.size()))];
        addVelocityValue = Extensions::Random(range.min, range.max);
    }
    return velocity + addVelocityValue;
}

DESCRIBE(JumpTrigger::VectorRange) {
    FIELDS(min, max);
}
DESCRIBE(JumpTrigger, Component) {
    FIELDS(grabAllColliders, delayDisableWheelForFlyingAnimation, forcePlayerRotation, forcePlayerAngularVelocity,
           playerAngularVelocity, addCurrentVelocityToVehicle, addCurrentVelocityToVelMultiplier, addVelocityToVehicle,
           addVelocityValue, addVeloctyRandoms, ignoreStartVelocity, addCurrentVelocity, addCurrentVelocityMultiplier,
           useCustomAddTorque, minCustomAddTorque, maxCustomAddTorque, useCustomAddForce, minCustomAddForce,
           maxCustomAddForce, disableIsTriggerOnCollider, disableTriggers, OnTriggeredEvent, OnAfterTriggeredEvent,
           OnAfterTriggeredColliderEvent);
}
