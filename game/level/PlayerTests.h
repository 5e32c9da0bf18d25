#pragma once
#include "engine/physics/Collider.h"
#include "game/characters/ragdoll/RagdollSoundController.h"
#include "game/vehicles/car/RearWheelDrive.h"

// How the things of a level recognise who touches them.

inline bool IsOnCarLayer(const engine::Collider& other) {
    return other.Host()->layer == RearWheelDrive::CarLayerValue();
}

/// The vehicle that a shape belongs to, or null.
inline RearWheelDrive* VehicleOf(const engine::Collider& other) {
    return other.Above<RearWheelDrive>();
}

/// The main body of the vehicle or rider that a shape belongs to, or null.
inline engine::Body* PlayerBodyOf(const engine::Collider& other) {
    if (const RearWheelDrive* vehicle = VehicleOf(other)) return vehicle->rigid;
    const auto* rider = other.Above<RagdollController>();
    return rider ? rider->ragdollMainRigid : nullptr;
}

/// The rider, or the vehicle where nobody rides it.
inline bool IsRiderOrEmptyVehicle(const engine::Collider& other) {
    const RearWheelDrive* vehicle = VehicleOf(other);
    if (DunmirHelper::IsMultiProjectType(Edition09)) return vehicle;
    return other.Above<RagdollController>() || other.Above<RagdollSoundController>() ||
           (vehicle && !vehicle->ragdollController);
}
