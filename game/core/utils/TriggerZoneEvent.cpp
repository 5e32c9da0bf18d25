/*
 * Makes the object's collider, if it has one, a trigger at start.
 */
#include "game/core/utils/TriggerZoneEvent.h"

using namespace engine;

void TriggerZoneEvent::OnStart() {
    if (auto* shape = Get<Collider>()) shape->isTrigger = true;
}

DESCRIBE(TriggerZoneEvent, Component) {
    FIELDS(OnEnter, OnExit);
}
