#pragma once
#include "game/core/flow/SceneSingleton.h"

/// The particles of the ramp and of hit liquids.
class ParticlesManager : public Utils::SceneSingleton<ParticlesManager> {
public:
    engine::Ref<engine::SceneObject> hitWaterParticle, hitLavaParticle;  ///< templates

    void PlayRampParticles() {}
};
