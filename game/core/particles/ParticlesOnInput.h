#pragma once
#include <vector>

#include "engine/render/effects/ParticleSystem.h"

/// Lets particles out while the screen is touched.
class ParticlesOnInput : public engine::Component {
public:
    void OnStart() override;
    void OnUpdate() override;

private:
    void SetEmission(bool on);
    std::vector<engine::Ref<engine::ParticleSystem>> particles;
};
