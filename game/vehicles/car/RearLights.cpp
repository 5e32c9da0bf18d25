/*
 * Passes the vehicle's braking flag to the lights every frame; without a vehicle they stay as they
 * are.
 */
#include "game/vehicles/car/RearLights.h"

#include "game/vehicles/car/RearWheelDrive.h"

using namespace engine;

void RearLights::OnUpdate() {
    const auto* vehicle = Get<RearWheelDrive>();
    if (!vehicle) return;
    for (SceneObject* light : lights)
        if (light) light->SetActive(vehicle->isBraking);
}

DESCRIBE(RearLights, Component) {
    FIELDS(lights);
}
