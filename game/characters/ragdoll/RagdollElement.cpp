/*
 * Waits for a bone hit reported by InjuryScript, then unparents the listed pieces and releases
 * them with 70 to 100 % of the main body's velocity and its full spin.
 */
#include "game/characters/ragdoll/RagdollElement.h"

#include "engine/math/Random.h"
#include "game/characters/ragdoll/Bones.h"
#include "game/characters/ragdoll/InjuryScript.h"

using namespace engine;

void RagdollElement::OnStart() {
    InjuryScript::OnBoneHit.Subscribe(this, &RagdollElement::BoneHit);
}

void RagdollElement::BoneHit() {
    // The list is emptied before the loop, so a later hit finds nothing left to release.
    for (const Ref<Body>& piece : std::exchange(detachElements, {})) {
        if (!piece) continue;
        piece->Host()->SetParent(nullptr);
        Bones::Release({piece}, mainRigid->Velocity() * Random::Shared().Range(0.7f, 1.0f), mainRigid->Spin());
    }
}

DESCRIBE(RagdollElement, Component) {
    FIELDS(mainRigid, detachElements);
}
