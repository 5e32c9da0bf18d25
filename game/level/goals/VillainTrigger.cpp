/*
 * Reacts to the win of the SceneTarget on the same object, provided that a rider caused it, with
 * the particles and hit clip of VillainContainer's helpers.
 */
#include "game/level/goals/VillainTrigger.h"

#include "game/characters/ragdoll/RagdollController.h"
#include "game/characters/ragdoll/RagdollSoundController.h"
#include "game/level/goals/SceneTarget.h"
#include "game/level/goals/VillainContainer.h"

using namespace engine;

void VillainTrigger::OnStart() {
    // Without a SceneTarget here, nothing is subscribed and the figure never reacts.
    if (auto* goal = Get<SceneTarget>()) goal->sceneWinEvent.Subscribe(this, &VillainTrigger::St_sceneWinEvent);
}

void VillainTrigger::St_sceneWinEvent(SceneObject* hero) {
    // A tumbling rider hangs no longer below his controller.
    if (!hero || (!hero->Above<RagdollController>() && !hero->Above<RagdollSoundController>())) return;
    // The size is fixed, as this figure has no scale fields.
    VillainContainer::Burst(hitParticles, hitTarget, 1.3f);
    VillainContainer::PlayHit(targetAnim);
}

DESCRIBE(VillainTrigger, Component) {
    FIELDS(hitTarget, hitParticles, targetAnim);
}
