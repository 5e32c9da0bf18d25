/*
 * Counts entries on the vehicle and takes them back on exit, so overlapping volumes or several
 * colliders of one vehicle add up, and leaving one doesn't cancel the others.
 */
#include "game/level/volumes/UndestroyTrigger.h"

#include "engine/render/Renderer.h"
#include "game/level/PlayerTests.h"
#include "game/vehicles/car/RearWheelDrive.h"

using namespace engine;

void UndestroyTrigger::OnStart() {
    if (auto* renderer = Get<Renderer>()) renderer->SetEnabled(false);
}

void UndestroyTrigger::OnTriggerEnter(Collider& other) {
    if (RearWheelDrive* vehicle = VehicleOf(other)) ++vehicle->undestroyableSemafor;
}

void UndestroyTrigger::OnTriggerExit(Collider& other) {
    // An exit without a counted entry must not push the count below zero.
    if (RearWheelDrive* vehicle = VehicleOf(other); vehicle && vehicle->undestroyableSemafor > 0)
        --vehicle->undestroyableSemafor;
}

DESCRIBE(UndestroyTrigger, Component) {}
