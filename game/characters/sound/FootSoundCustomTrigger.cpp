/*
 * Switches the ground heard under the player while the player is inside this volume. The first
 * player collider to enter is remembered and only its exit counts, so a vehicle of several shapes
 * is counted once. triggerCount is shared by all volumes: after leaving one of two occupied
 * volumes it is 1, and the custom clips are not cleared.
 */
#include "game/characters/sound/FootSoundCustomTrigger.h"

#include "engine/physics/Collider.h"
#include "game/characters/sound/FootSoundController.h"
#include "game/level/PlayerTests.h"
#include "game/vehicles/VehicleLayers.h"

using namespace engine;

void FootSoundCustomTrigger::OnStart() {
    triggerCount = 0;
    if (auto* shape = Get<Collider>()) shape->isTrigger = true;
}

void FootSoundCustomTrigger::OnTriggerEnter(Collider& other) {
    const bool isPlayer = other.Host()->layer == VehicleLayers::CarLayerValue() || VehicleOf(other);
    if (triggeredCollider || !isPlayer) return;
    triggeredCollider = &other;
    ++triggerCount;
    auto* feet = FootSoundController::Instance();
    if (!feet) return;
    // Has to be read before SetCustomClips replaces the set in use.
    if (restoreLastSoundOnExit) restoreFootClips = feet->CurrentCustomFootClip();
    feet->SetCustomClips(footClips);
}

void FootSoundCustomTrigger::OnTriggerExit(Collider& other) {
    if (triggeredCollider != &other) return;
    triggeredCollider = nullptr;
    --triggerCount;
    auto* feet = FootSoundController::Instance();
    if (!feet) return;
    if (restoreLastSoundOnExit) feet->SetCustomClips(restoreFootClips);
    if (triggerCount <= 0) feet->ClearCustomClip();
}

DESCRIBE(FootSoundCustomTrigger, Component) {
    FIELDS(footClips, restoreLastSoundOnExit);
}
