/*
 * Raises one event at once and a second after eventDelay. DoTrigger is also a scene operation and
 * does not test triggered, so onlyOnce holds back entries alone.
 */
#include "game/level/volumes/TriggerEvent.h"

#include "engine/physics/Collider.h"
#include "engine/render/Renderer.h"

using namespace engine;

void TriggerEvent::OnStart() {
    if (auto* renderer = Get<Renderer>(); renderer && disableRenderer) renderer->SetEnabled(false);
}

void TriggerEvent::OnTriggerEnter(Collider& other) {
    if (!triggered && layerMask.Has(other.Host()->layer)) DoTrigger();
}

void TriggerEvent::DoTrigger() {
    if (onlyOnce) triggered = true;
    OnTriggerEnterEvent.Raise();
    // Drops a delayed event still waiting: with a delay of 1, triggers at 0 and 0.5 seconds give
    // one late event, at 1.5.
    StopRoutines();
    StartRoutine(RaiseLater());
}

Routine TriggerEvent::RaiseLater() {
    co_await RealSeconds(eventDelay);
    OnTriggerEnterEventWithDelay.Raise();
}

DESCRIBE(TriggerEvent, Component) {
    FIELDS(OnTriggerEnterEvent, OnTriggerEnterEventWithDelay, eventDelay, layerMask, onlyOnce, disableRenderer);
    OPERATIONS(DoTrigger);
}
