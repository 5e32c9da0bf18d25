/*
 * Gathers the bodies of a figure that rides on a vehicle and can hand them the vehicle's motion,
 * for derived classes to use when the ride ends.
 */
#include "game/characters/ragdoll/PassengerRagdoll.h"

#include "game/level/props/AffectOnKinematicRigids.h"
#include "game/vehicles/VehicleLayers.h"
#include "game/vehicles/car/RearWheelDrive.h"

using namespace engine;

void PassengerRagdoll::OnCreate() {
    rearWheelDrive = Above<RearWheelDrive>();
    if (mainRigid) mainRigid->Host()->GetOrAdd<AffectOnKinematicRigids>();
    // This holds for the whole layer, not just for this figure.
    Layers::SetCollide(Host()->layer, VehicleLayers::CarLayerValue(), false);
    for (Body* body : AllBelow<Body>()) rigids.push_back(body);
}

// Without a vehicle above it this is false, as if the jump were over.
bool PassengerRagdoll::IsBeforeJump() const {
    return rearWheelDrive && !rearWheelDrive->afterJump;
}

void PassengerRagdoll::TakeVehicleSpeed() const {
    if (mainRigid) mainRigid->interpolation = Interpolation::Interpolate;
    if (!myVehicleRigid) return;
    for (Body* body : rigids) {
        if (!body) continue;
        body->SetVelocity(myVehicleRigid->Velocity());
        body->SetSpin(myVehicleRigid->Spin());
    }
}
