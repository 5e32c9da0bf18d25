/*
 * Changes the velocity of a vehicle that touches this object. With addVelocity the first contact
 * pushes it and sets velocityAdded, which rules out a second push; otherwise the contact just
 * fixes x. While contact lasts, OnContactStay fixes x in both modes if setVelocityX is on.
 */
#include "game/vehicles/props/AffectOnCarVelocity.h"

#include "engine/physics/Contact.h"
#include "game/level/PlayerTests.h"
#include "game/level/motion/MoveObject.h"
#include "game/vehicles/car/RearWheelDrive.h"

using namespace engine;

static Body* VehicleBodyOf(const Contact& contact) {
    const RearWheelDrive* vehicle = VehicleOf(*contact.other);
    return vehicle ? vehicle->rigid.Get() : nullptr;
}

void AffectOnCarVelocity::OnContactEnter(const Contact& contact) {
    Body* vehicle = VehicleBodyOf(contact);
    if (velocityAdded || !vehicle) return;
    if (!addVelocity) return HoldVelocityX(*vehicle);
    // Added to the present speed: (0, 0, 10) with a multiplier of 1.5 gives 15 more along z.
    vehicle->SetVelocity(vehicle->Velocity() + velocityToAdd * velocityToAddMultiplier);
    velocityAdded = true;
    if (moveObjectToStop) moveObjectToStop->Stop(4);
}

void AffectOnCarVelocity::OnContactStay(const Contact& contact) {
    if (Body* vehicle = VehicleBodyOf(contact)) HoldVelocityX(*vehicle);
}

void AffectOnCarVelocity::HoldVelocityX(Body& vehicle) const {
    if (!setVelocityX) return;
    const Vector3 velocity = vehicle.Velocity();
    vehicle.SetVelocity({velocityXToSet, velocity.y, velocity.z});
}

DESCRIBE(AffectOnCarVelocity, Component) {
    FIELDS(addVelocity, velocityToAdd, velocityToAddMultiplier, setVelocityX, velocityXToSet, moveObjectToStop);
}
