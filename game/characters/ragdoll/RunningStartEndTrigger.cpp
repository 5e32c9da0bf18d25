/*
 * Ends the rider's run-up once: the first collider on the car layer uses the trigger up, even if
 * it carries no rider.
 */
#include "game/characters/ragdoll/RunningStartEndTrigger.h"

#include "engine/physics/Collider.h"
#include "game/characters/ragdoll/RagdollSoundController.h"
#include "game/level/PlayerTests.h"

using namespace engine;

void RunningStartEndTrigger::OnTriggerEnter(Collider& other) {
    if (!IsOnCarLayer(other)) return;
    if (auto* rider = other.Get<RagdollController>()) rider->RunningStartEnd();
    Destroy(Host());
}

DESCRIBE(RunningStartEndTrigger, Component) {}
