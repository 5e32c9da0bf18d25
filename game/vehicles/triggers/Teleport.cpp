/*
 * Moves a vehicle from the gate it enters to the connected one and turns its heading, velocity and
 * spin by the angle between the two.
 */
#include "game/vehicles/triggers/Teleport.h"

#include "game/vehicles/car/RearWheelDrive.h"

using namespace engine;

void Teleport::OnTriggerEnter(Collider& other) {
    RearWheelDrive* vehicle = other.Above<RearWheelDrive>();
    if (!vehicle || !ConnectedTeleport) return;
    if (removeConstraints) vehicle->rigid->frozen = Freeze::None;
    Close();
    // From a gate at 30 degrees to one at 120 the difference is 90, so a vehicle entering askew
    // leaves equally askew.
    ConnectedTeleport->SpawnCar(*vehicle, ConnectedTeleport->Rotation() * Rotation().Inverse());
}

void Teleport::SpawnCar(RearWheelDrive& rwd, const Quaternion& deltaRotation) {
    // The exit closes before the vehicle arrives inside it, or it would send it on.
    Close();
    Body& body = *rwd.rigid;
    // Read before the body is moved, so that the move can't affect them.
    const Vector3 velocity = body.Velocity(), spin = body.Spin();
    body.SetPosition(Position());
    body.SetRotation(deltaRotation * body.Rotation());
    body.SetVelocity(deltaRotation * velocity);
    body.SetSpin(freezeRotation ? Vector3() : deltaRotation * spin);
}

/// A moment, so that the vehicle doesn't go back at once.
void Teleport::Close() {
    if (auto* volume = Get<Collider>()) volume->SetEnabled(false);
    StartRoutine(OpenAgain());
}

Routine Teleport::OpenAgain() {
    co_await RealSeconds(1);
    if (auto* volume = Get<Collider>()) volume->SetEnabled(true);
}

DESCRIBE(Teleport, Component) {
    FIELDS(ConnectedTeleport, freezeRotation, removeConstraints);
}
