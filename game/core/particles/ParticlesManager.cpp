/*
 * Plays the ramp's systems in place, but places a copy of a template for each landing.
 */
#include "game/core/particles/ParticlesManager.h"

using namespace engine;

void ParticlesManager::PlayRampParticles() {
    for (ParticleSystem* system : rampParticles)
        if (system) system->Play();
}

void ParticlesManager::ShowHitGroundParticles(const Vector3& pos, const Quaternion& rotation, float, float interval) {
    // The stored time is the end of the wait, set by the call that was shown: 0.5 at 20.0 blocks
    // until 20.5.
    if (interval != 0 && Clock::RealTime() <= groundParticleTime) return;
    CopyAt(hitGroundParticle, pos, rotation);
    groundParticleTime = Clock::RealTime() + interval;
}

DESCRIBE(ParticlesManager, Component) {
    FIELDS(rampParticles, hitGroundParticle, hitWaterParticle, hitLavaParticle);
    OPERATIONS(PlayRampParticles);
}
