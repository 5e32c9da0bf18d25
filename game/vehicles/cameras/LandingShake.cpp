/*
 * Passes the vehicle's first collision on to the gameplay camera as a shake of the set duration;
 * without a camera nothing happens.
 */
#include "game/vehicles/cameras/LandingShake.h"

#include "game/vehicles/cameras/CameraMove.h"
#include "game/vehicles/car/VehicleEvents.h"

using namespace engine;

void LandingShake::OnStart() {
    VehicleEvents::OnFirstCollisionEvent.Subscribe(this, &LandingShake::Shake);
}

void LandingShake::Shake() {
    if (auto* camera = CameraMove::Instance()) camera->EnableShakeTime(duration);
}

DESCRIBE(LandingShake, Component) {
    FIELDS(duration);
}
