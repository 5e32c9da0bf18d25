#pragma once
#include "game/core/particles/ParticleController.h"

/// A burst of particles where something is touched, tinted or in its own colours.
inline void ShowPuff(const engine::Vector3& place, ParticleController::Type type, const engine::Color* tint) {
    auto* particles = ParticleController::Instance();
    if (!particles) return;
    if (tint)
        particles->ShowParticle(place, type, *tint);
    else
        particles->ShowParticle(place, type);
}
