/*
 * Entering stores the vehicle's body and sets stabilize, which stays set. Each late update then
 * pulls the body toward x = 0, clears its spin and turns it straight.
 */
#include "game/vehicles/triggers/FinishCarStabiliser.h"

#include "game/vehicles/cameras/CameraMove.h"
#include "game/vehicles/car/RearWheelDrive.h"
#include "game/vehicles/damage/CarDamageController.h"

using namespace engine;

void FinishCarStabiliser::OnTriggerEnter(Collider& other) {
    const RearWheelDrive* vehicle = other.Above<RearWheelDrive>();
    if (!vehicle) return;
    rigid = vehicle->rigid;
    if (vehicle->carDamageController) vehicle->carDamageController->DisableCollislions();
    stabilize = true;
}

/// After the steering, which asks for a place of its own.
void FinishCarStabiliser::OnLateUpdate() {
    if (!stabilize || !rigid) return;
    // Time adds up until a physics step resets it: 0.02 s gives a share of 0.12, which takes x
    // from 2 to 1.76.
    const float share = (sinceStep += Clock::FrameTime()) * 6;
    const Vector3 place = rigid->Position();
    const Quaternion rotation = rigid->Rotation();
    rigid->MoveTo({Lerp(place.x, 0, share), place.y, place.z});
    rigid->SetSpin({});
    // Pitch is kept; heading and roll go to 0.
    rigid->TurnTo(Slerp(rotation, Quaternion::Euler(rotation.Angles().x, 0, 0), share));
    if (CameraMove* camera = CameraMove::Instance()) camera->updatePos = false;
}

DESCRIBE(FinishCarStabiliser, Component) {}
