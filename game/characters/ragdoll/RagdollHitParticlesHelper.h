#pragma once
#include "engine/core/Static.h"
#include "engine/scene/Component.h"

/// A puff of dust where a body part strikes the level.
class RagdollHitParticlesHelper : public engine::Component {
public:
    static constexpr float nextParticleTimeDelta = 0.1f;         ///< seconds between two puffs of all parts
    static inline engine::Static<double> nextParticleTime{0.0};  ///< game time

    /// `layer` is that of the thing struck.
    static void ShowParticles(engine::Vector3 pos, int layer);

    void OnContactEnter(const engine::Contact& contact) override;
};
