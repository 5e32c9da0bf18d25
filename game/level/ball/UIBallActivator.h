#pragma once
#include "engine/math/Curve.h"
#include "engine/scene/Component.h"
#include "game/level/Refs.h"

namespace engine {
class ParticleSystem;
}

/// Shows the chosen ball on a screen and gives particles its colours.
class UIBallActivator : public engine::Component {
public:
    // By ball id
    Refs<engine::SceneObject> listObjects;
    std::vector<engine::Gradient> gradients;

    Refs<engine::ParticleSystem> shredderParticle;

    void OnCreate() override;
    void OnEnable() override;

private:
    void Show(int ballID);
};
