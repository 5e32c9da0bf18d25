/*
 * Lets a vehicle pass through a squashed prop and then makes the prop solid. Init turns the
 * collider into a trigger and starts a 2.5 s wait, which each vehicle collider that enters starts
 * again. The prop turns solid when the count of colliders inside drops to zero, or when the wait
 * runs out and the bounds no longer overlap.
 */
#include "game/vehicles/damage/RolledObjectHelper.h"

#include "game/vehicles/VehicleLayers.h"
#include "game/vehicles/car/RearWheelDrive.h"

using namespace engine;

void RolledObjectHelper::Init(RearWheelDrive* vehicle, Collider* propCollider, Body* propBody) {
    car = vehicle;
    collider = propCollider;
    rigid = propBody;
    collider->isTrigger = true;
    WaitOn();
    isInited = true;
}

void RolledObjectHelper::WaitOn() {
    timeToDisableKinematic = Clock::RealTime() + 2.5;
}

void RolledObjectHelper::OnTriggerEnter(Collider& other) {
    if (other.Host()->layer != VehicleLayers::CarLayerValue()) return;
    ++collidersInside;
    WaitOn();
}

/// Solid with the rest of the vehicle still in it, it would be shot away.
void RolledObjectHelper::OnTriggerExit(Collider& other) {
    if (other.Host()->layer == VehicleLayers::CarLayerValue() && --collidersInside <= 0) DisableKinematic();
}

void RolledObjectHelper::OnUpdate() {
    if (!isInited || Clock::RealTime() <= timeToDisableKinematic) return;
    if (car && collider && collider->WorldBounds().Overlaps(car->GetRendererBounds())) {
        Log::Error("[ZENTOR] IS STILL IN THE CAR");
        WaitOn();
    } else {
        DisableKinematic();
    }
}

void RolledObjectHelper::DisableKinematic() {
    // Both the last exit and the timer can lead here, so the flag lets the change happen once.
    if (!isInited) return;
    isInited = false;
    if (collider) collider->isTrigger = false;
    if (rigid) {
        rigid->kinematic = false;
        rigid->useGravity = true;
    }
    SetEnabled(false);
}

DESCRIBE(RolledObjectHelper, engine::Component) {}
