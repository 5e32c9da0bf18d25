/*
 * Sets off a single burst when something on the car layer enters. Bodies are thrown at once, while
 * two independent routines show the particles and play the sounds with random pauses in between.
 * The flag triggered is set first and not cleared here, so later entries do nothing.
 */
#include "game/level/volumes/TriggerActivateParticleAndAddForce.h"

#include "engine/math/Random.h"
#include "game/core/audio/SfxManager.h"
#include "game/core/ui/AnimLists.h"
#include "game/level/PlayerTests.h"

using namespace engine;

void TriggerActivateParticleAndAddForce::OnTriggerEnter(Collider& other) {
    if (triggered || !IsOnCarLayer(other)) return;
    triggered = true;
    ThrowBodies();
    StartRoutine(ShowParticles());
    StartRoutine(PlaySounds());
    SetAllActive(disableObjects, false);
}

void TriggerActivateParticleAndAddForce::ThrowBodies() const {
    Random& random = Random::Shared();
    for (Body* body : rigidsToAddForce) {
        if (!body) continue;
        const float strength = random.Range(10.0f, 50.0f);
        body->Host()->SetActive(true);
        // A kinematic body would not react to the force below.
        body->kinematic = false;
        const float x = random.Value(), y = random.Value(), z = random.Value();
        // With Value() between 0 and 1, x spreads to both sides while y and z are never negative.
        // Strength 30 with draws 1, 0.5 and 0.5 gives 5, 7.5 and 15 metres per second, whatever
        // the mass.
        body->AddForce(Vector3((x - 0.5f) / 3, y * 0.5f, z) * strength, ForceMode::VelocityChange);
        body->AddTorque(random.InSphere() * strength);
    }
}

Routine TriggerActivateParticleAndAddForce::ShowParticles() {
    for (size_t i = 0; i < particlesToEnabled.size(); ++i) {
        if (ParticleSystem* particles = particlesToEnabled[i]) particles->Host()->SetActive(true);
        // An empty entry still takes its pause.
        co_await Seconds(Random::Shared().Range(particleInterval.x, particleInterval.y));
    }
}

Routine TriggerActivateParticleAndAddForce::PlaySounds() {
    // The setting is read once, before the first sound.
    if (!SfxManager::AudioEnabled()) co_return;
    for (size_t i = 0; i < audioToPlay.size(); ++i) {
        if (AudioSource* sound = audioToPlay[i]) sound->Play();
        co_await Seconds(Random::Shared().Range(audioInterval.x, audioInterval.y));
    }
}

DESCRIBE(TriggerActivateParticleAndAddForce, Component) {
    FIELDS(rigidsToAddForce, particlesToEnabled, particleInterval, audioToPlay, audioInterval, disableObjects);
}
