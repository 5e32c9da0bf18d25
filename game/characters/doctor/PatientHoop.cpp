/*
 * Adds a push to the velocity of the first rider who enters, then does nothing more.
 */
#include "game/characters/doctor/PatientHoop.h"

#include "game/characters/ragdoll/RagdollSoundController.h"
#include "game/level/HitSound.h"

using namespace engine;

void PatientHoop::OnTriggerEnter(Collider& other) {
    auto* part = other.Above<RagdollSoundController>();
    RagdollController* rider = part ? part->MyRagdollController() : nullptr;
    // The rider is tested first, so other colliders don't spend the hoop.
    if (!rider || std::exchange(isSpent, true)) return;
    rider->SetWholeRagdollVelocity(rider->velocity() + push);
    PlayHitSound({SfxManager::ClipType::boostStart}, {0.95f, 1.05f});
}

DESCRIBE(PatientHoop, Component) {
    FIELDS(push);
}
