#pragma once
#include "engine/audio/AudioSource.h"
#include "engine/physics/Body.h"
#include "engine/render/effects/ParticleSystem.h"
#include "game/level/Refs.h"

/// An explosion that the vehicle sets off once: bodies fly, particles and sounds follow one after the other.
class TriggerActivateParticleAndAddForce : public engine::Component {
public:
    bool triggered = false;
    Refs<engine::Body> rigidsToAddForce;
    Refs<engine::ParticleSystem> particlesToEnabled;
    engine::Vector2 particleInterval{0, 0.1f};  ///< seconds, least and most
    Refs<engine::AudioSource> audioToPlay;
    engine::Vector2 audioInterval{0, 0.1f};
    Refs<engine::SceneObject> disableObjects;

    void OnTriggerEnter(engine::Collider& other) override;

private:
    void ThrowBodies() const;
    engine::Routine ShowParticles();
    engine::Routine PlaySounds();
};
