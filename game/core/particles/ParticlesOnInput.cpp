/*
 * Gathers the particle systems below its object at the start, silences them, and then switches
 * their emission with the pointer.
 */
#include "game/core/particles/ParticlesOnInput.h"

#include "engine/input/Input.h"

using namespace engine;

void ParticlesOnInput::SetEmission(bool on) {
    for (ParticleSystem* system : particles)
        if (system) system->emitting = on;
}

void ParticlesOnInput::OnStart() {
    for (ParticleSystem* system : AllBelow<ParticleSystem>(Inactive::Include)) particles.emplace_back(system);
    SetEmission(false);
}

void ParticlesOnInput::OnUpdate() {
    // Release is tested first, so a press and release within one frame end with emission off.
    if (Input::Pointer().up)
        SetEmission(false);
    else if (Input::Pointer().down)
        SetEmission(true);
}

DESCRIBE(ParticlesOnInput, Component) {}
