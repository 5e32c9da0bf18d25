/*
 * Turns a barrier arm toward an open or closed rotation, depending on how many colliders of the
 * chosen layers are inside the trigger. The trigger events set just the target; OnUpdate does the
 * turning.
 */
#include "game/delivery/garbage/BarrierTrigger.h"

using namespace engine;

void BarrierTrigger::OnStart() {
    if (!barrierObject) {
        Log::Error("Nie przypisano obiektu szlabanu!");
        return SetEnabled(false);
    }
    targetRotation = Quaternion::Euler(closedRotation);
    barrierObject->SetLocalRotation(targetRotation);
}

void BarrierTrigger::OnUpdate() {
    if (!barrierObject) return;
    // Independent of the frame rate: speed 3 and a frame of 0.02 s give 3.6 degrees.
    const float degrees = rotationSpeed * Clock::FrameTime() * 60;
    barrierObject->SetLocalRotation(TurnToward(barrierObject->LocalRotation(), targetRotation, degrees));
}

void BarrierTrigger::OnTriggerEnter(Collider& other) {
    if (!triggerLayers.Has(other.Host()->layer)) return;
    ++objectsInside;
    targetRotation = Quaternion::Euler(openRotation);
}

void BarrierTrigger::OnTriggerExit(Collider& other) {
    // The count drops just for matching layers, as it rose, and the arm closes when the last one
    // has left.
    if (!triggerLayers.Has(other.Host()->layer) || --objectsInside > 0) return;
    objectsInside = 0;
    targetRotation = Quaternion::Euler(closedRotation);
}

DESCRIBE(BarrierTrigger, Component) {
    FIELDS(barrierObject, triggerLayers, closedRotation, openRotation, rotationSpeed);
}
