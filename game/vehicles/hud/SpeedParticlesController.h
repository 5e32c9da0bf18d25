#pragma once
#include "engine/physics/Body.h"
#include "game/core/flow/SceneSingleton.h"

namespace engine {
class ParticleSystem;
}

/// Lines that show how fast the vehicle goes.
class SpeedParticlesController : public Utils::SceneSingleton<SpeedParticlesController> {
public:
    engine::Ref<engine::Body> bodyRigid;
    float emissionFactor = 0;  ///< particles a second for each metre per second

    void ShowParticle() { SetEnabled(true); }
    void HideParticle();
    void FadeOutParticle();

    void OnStart() override;
    void OnUpdate() override;

private:
    engine::Routine FadeOutParticleCor();

    engine::Ref<engine::ParticleSystem> particles;
};
