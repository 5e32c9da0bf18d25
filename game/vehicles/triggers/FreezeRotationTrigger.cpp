/*
 * Limits how a vehicle turns while it is inside, by locking axes or by setting another angular
 * drag. The first collider to enter saves the old values, and the last to leave restores them.
 */
#include "game/vehicles/triggers/FreezeRotationTrigger.h"

#include "engine/render/Renderer.h"
#include "game/vehicles/car/RearWheelDrive.h"

using namespace engine;

void FreezeRotationTrigger::OnStart() {
    if (auto* shown = Get<Renderer>()) shown->SetEnabled(false);
}

void FreezeRotationTrigger::OnTriggerEnter(Collider& other) {
    const RearWheelDrive* vehicle = other.Above<RearWheelDrive>();
    // Three colliders count up to 3, but only the first goes on; a later one would save the
    // changed values as defaults.
    if (!vehicle || triggerCount++ > 0) return;
    Body& body = *vehicle->rigid;
    defaultAngularDrag = body.angularDrag;
    freezeDefaultValues = body.frozen;
    // Locks are added to those already set.
    if (useAngularDragInsteadFreeze)
        body.angularDrag = angularDrag;
    else
        body.frozen |= freezeX * Freeze::RotationX | freezeY * Freeze::RotationY | freezeZ * Freeze::RotationZ;
}

void FreezeRotationTrigger::OnTriggerExit(Collider& other) {
    const RearWheelDrive* vehicle = other.Above<RearWheelDrive>();
    // An exit at count 0 is ignored, so the count can't fall below it.
    if (!vehicle || triggerCount == 0 || --triggerCount > 0) return;
    if (useAngularDragInsteadFreeze)
        vehicle->rigid->angularDrag = defaultAngularDrag;
    else
        vehicle->rigid->frozen = freezeDefaultValues;
}

DESCRIBE(FreezeRotationTrigger, Component) {
    FIELDS(freezeX, freezeY, freezeZ, useAngularDragInsteadFreeze, angularDrag);
}
