/*
 * Switches slow motion on while a vehicle is inside the trigger and off when it leaves or
 * FinishTarget raises its burst event, which also sets the flag that IsOver hands to the base
 * class.
 */
#include "game/level/goals/FinishSlowMotionTrigger.h"

#include "game/level/PlayerTests.h"
#include "game/level/goals/FinishTarget.h"

using namespace engine;

void FinishSlowMotionTrigger::OnStart() {
    finishedLevel = slowMoEnabled = false;
    FinishTarget::OnFinishTriggerEvent.Subscribe(this, &FinishSlowMotionTrigger::OnFinishTrigger);
}

void FinishSlowMotionTrigger::OnFinishTrigger() {
    finishedLevel = true;
    DisableSlowMotion();
}

void FinishSlowMotionTrigger::OnTriggerEnter(Collider& other) {
    if (VehicleOf(other)) EnableSlowMotion();
}

void FinishSlowMotionTrigger::OnTriggerExit(Collider& other) {
    if (VehicleOf(other)) DisableSlowMotion();
}

DESCRIBE(FinishSlowMotionTrigger, Component) {
    OPERATIONS(EnableSlowMotion, DisableSlowMotion);
}
