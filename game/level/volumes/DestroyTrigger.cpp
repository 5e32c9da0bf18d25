/*
 * Resets the gameplay of the first vehicle that touches the object, by trigger or by solid
 * contact, and then raises OnDestroyEvent. Both callbacks meet in Touch, so they share one latch.
 */
#include "game/level/volumes/DestroyTrigger.h"

#include "engine/physics/Contact.h"
#include "engine/render/Renderer.h"
#include "game/level/PlayerTests.h"
#include "game/vehicles/car/RearWheelDrive.h"

using namespace engine;

void DestroyTrigger::OnCreate() {
    if (auto* renderer = Get<Renderer>(); renderer && disableRenderer) renderer->SetEnabled(false);
}

void DestroyTrigger::OnTriggerEnter(Collider& other) {
    Touch(other);
}
void DestroyTrigger::OnContactEnter(const Contact& contact) {
    Touch(*contact.other);
}

void DestroyTrigger::Touch(const Collider& other) {
    RearWheelDrive* vehicle = VehicleOf(other);
    if (wasTriggered || !vehicle) return;
    // Set before the reset, so that further touches, even ones the reset causes, are ignored.
    wasTriggered = true;
    vehicle->SoftResetGameplay(true);
    OnDestroyEvent.Raise();
}

DESCRIBE(DestroyTrigger, Component) {
    FIELDS(disableRenderer, OnDestroyEvent);
}
