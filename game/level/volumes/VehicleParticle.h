#pragma once
#include "engine/render/effects/ParticleSystem.h"
#include "game/level/Refs.h"

/// Particles where the vehicle touches something.
class VehicleParticle : public engine::Component {
public:
    Refs<engine::ParticleSystem> hitParticle;  ///< used in turn

    int hitParticleCounter = 0;
    double hitParticleInterval = 0;  ///< real time of the last hit

    void OnContactEnter(const engine::Contact& contact) override;
};
