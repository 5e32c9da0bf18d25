/*
 * Turns contacts of one bone into hits and, by chance, into a break that the skeleton carries out.
 * Contacts count during play, except those with the car layer or the ignored tag. A counted hit
 * raises the shared event at once, while the break waits 0.2 seconds and is checked again before
 * it reaches the skeleton.
 */
#include "game/characters/ragdoll/InjuryScript.h"

#include "engine/math/Random.h"
#include "game/characters/ragdoll/RagdollSkeleton.h"
#include "game/core/edition/ProjectTypeHelper.h"
#include "game/core/flow/GameManager.h"
#include "game/core/utils/Touched.h"
#include "game/vehicles/VehicleLayers.h"

using namespace engine;

void InjuryScript::OnCreate() {
    if (!ragdollSkeleton) ragdollSkeleton = Above<RagdollSkeleton>();
    if (boneMesh) boneMesh->Host()->SetActive(ragdollSkeleton && !ragdollSkeleton->disableSkeleton1);
}

void InjuryScript::OnContactEnter(const Contact& contact) {
    const SceneObject& other = Touched(contact);
    if (!GameManager::inGameplay || other.layer == VehicleLayers::CarLayerValue() ||
        other.tag == VehicleLayers::ignoreHitCarTag)
        return;
    OnBoneHit.Raise();
    lastHitTime = float(Clock::LevelTime()) + 1;
    if (CanBreak() && probability >= Random::Shared().Value()) CallAfter(0.2, &InjuryScript::WasInjury);
}

void InjuryScript::WasInjury() {
    // Of several hits in a short time the first one breaks it.
    if (ragdollSkeleton && CanBreak()) ragdollSkeleton->WasInjury(*this);
}

// A blinking bone can't break. One that is already broken can break again, except in the ragdoll
// group of editions.
bool InjuryScript::CanBreak() const {
    return !isBlinking && !(isBroken && ProjectTypeHelper::IsRagdollGroup());
}

DESCRIBE(InjuryScript, Component) {
    FIELDS(boneType, boneMesh, probability, ragdollSkeleton);
}
