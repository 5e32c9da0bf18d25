/*
 * Shows a puff at the first point of a contact, at a rate shared by all body parts because the
 * next allowed time is static.
 */
#include "game/characters/ragdoll/RagdollHitParticlesHelper.h"

#include "game/core/flow/GameManager.h"
#include "game/core/particles/ParticleController.h"
#include "game/core/utils/Touched.h"
#include "game/vehicles/VehicleLayers.h"

using namespace engine;

void RagdollHitParticlesHelper::ShowParticles(Vector3 pos, int layer) {
    // After a puff at 5.0 s the next must come later than 5.1 s, whichever part strikes.
    if (Clock::Time() <= nextParticleTime || !GameManager::inGameplay || VehicleLayers::IsOwnLayer(layer)) return;
    nextParticleTime = Clock::Time() + nextParticleTimeDelta;
    if (auto* particles = ParticleController::Instance())
        particles->PlayParticles(pos, ParticleController::Type::hitParticles);
}

void RagdollHitParticlesHelper::OnContactEnter(const Contact& contact) {
    // A contact may carry no points, and then there is no place for a puff.
    if (!contact.points.empty()) ShowParticles(contact.points[0].position, Touched(contact).layer);
}

DESCRIBE(RagdollHitParticlesHelper, Component) {}
