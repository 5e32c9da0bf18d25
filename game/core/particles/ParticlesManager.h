#pragma once
#include <vector>

#include "engine/render/effects/ParticleSystem.h"
#include "game/core/flow/SceneSingleton.h"

/// The particles of the ramp at take-off and of the ground at landing.
class ParticlesManager : public Utils::SceneSingleton<ParticlesManager> {
public:
    std::vector<engine::Ref<engine::ParticleSystem>> rampParticles;
    engine::Ref<engine::SceneObject> hitGroundParticle, hitWaterParticle, hitLavaParticle;  ///< templates

    void PlayRampParticles();
    /// Not again before `interval` seconds of real time; 0 always.
    void ShowHitGroundParticles(const engine::Vector3& pos, const engine::Quaternion& rotation, float scale,
                                float interval);

private:
    double groundParticleTime = 0;
};
