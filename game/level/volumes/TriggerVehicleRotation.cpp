/*
 * While a vehicle's collider stays inside, eases the vehicle's body toward the volume's rotation
 * and its spin toward zero.
 */
#include "game/level/volumes/TriggerVehicleRotation.h"

#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "game/level/PlayerTests.h"
#include "game/vehicles/car/RearWheelDrive.h"

using namespace engine;

void TriggerVehicleRotation::OnTriggerStay(Collider& other) {
    if (!IsOnCarLayer(other) || !other.AttachedBody()) return;
    const RearWheelDrive* vehicle = VehicleOf(other);
    Body* body = vehicle ? vehicle->Get<Body>() : nullptr;
    if (!body) return;
    // The step time is the share: with steps of 0.02 s, 2% of the remaining turn is made per call.
    body->TurnTo(Blend(body->Rotation(), Rotation(), Clock::StepTime()));
    body->SetSpin(Lerp(body->Spin(), Vector3::Zero, Clock::StepTime()));
}

DESCRIBE(TriggerVehicleRotation, Component) {}
