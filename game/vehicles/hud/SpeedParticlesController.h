#pragma once
#include "engine/physics/Body.h"
#include "game/core/flow/SceneSingleton.h"

/// Lines that show how fast the vehicle goes.
class SpeedParticlesController : public Utils::SceneSingleton<SpeedParticlesController> {
public:
    engine::Ref<engine::Body> bodyRigid;

    void ShowParticle() {}
    void HideParticle() {}
    void FadeOutParticle() {}
};
