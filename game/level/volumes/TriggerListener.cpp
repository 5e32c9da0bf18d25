/*
 * Raises OnTriggerEnterHandle for each entering collider that is not a trigger itself.
 */
#include "game/level/volumes/TriggerListener.h"

#include "engine/physics/Collider.h"

using namespace engine;

void TriggerListener::OnTriggerEnter(Collider& other) {
    if (!other.isTrigger) OnTriggerEnterHandle.Raise();
}

DESCRIBE(TriggerListener, Component) {}
