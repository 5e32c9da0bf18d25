/*
 * Tells from the components above a touching shape whether it belongs to a vehicle or a rider.
 */
#include "game/level/PlayerTests.h"

#include "game/characters/ragdoll/RagdollSoundController.h"
#include "game/vehicles/car/RearWheelDrive.h"

using namespace engine;

bool IsOnCarLayer(const Collider& other) {
    return other.Host()->layer == VehicleLayers::CarLayerValue();
}

RearWheelDrive* VehicleOf(const Collider& other) {
    return other.Above<RearWheelDrive>();
}

// A vehicle goes first, so a rider's shape under one yields the vehicle's body.
Body* PlayerBodyOf(const Collider& other) {
    if (const RearWheelDrive* vehicle = VehicleOf(other)) return vehicle->rigid;
    const auto* rider = other.Above<RagdollController>();
    return rider ? rider->ragdollMainRigid : nullptr;
}

bool IsRiderOrEmptyVehicle(const Collider& other) {
    const RearWheelDrive* vehicle = VehicleOf(other);
    // In this edition a vehicle counts even when ridden, and a rider without one doesn't.
    if (ProjectTypeHelper::Is({Edition09})) return vehicle;
    return other.Above<RagdollController>() || other.Above<RagdollSoundController>() ||
           (vehicle && !vehicle->ragdollController);
}
