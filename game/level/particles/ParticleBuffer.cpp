/*
 * Fills a ring with the template and its copies at the start, then hands the slots out in turn.
 * Take activates and places a slot, and the public methods decide whether it emits a burst, emits
 * steadily or plays. DisableEmission and StopParticles act on the whole ring, since callers are
 * not tied to a slot.
 */
#include "game/level/particles/ParticleBuffer.h"

using namespace engine;

void ParticleBuffer::OnStart() {
    if (!firstParticle) return;
    for (int i = 0; i < particlesBufforCount; ++i) {
        SceneObject* slot = i == 0 ? firstParticle.Get() : Copy(firstParticle.Get(), Host());
        // A slot without a particle system stays in the ring as null, which is why users of the
        // ring check each slot.
        particleSystems.emplace_back(slot->Get<ParticleSystem>());
    }
    // Switched off only after the copying, so that copies are not made from a template already
    // switched off.
    for (const Ref<ParticleSystem>& system : particleSystems)
        if (system) system->Host()->SetActive(false);
}

ParticleSystem* ParticleBuffer::Take(const Vector3& pos) {
    if (particleSystems.empty()) return nullptr;
    ParticleSystem* system = particleSystems[bufferIndex];
    // Moves on even past a null slot; with 100 slots, 99 is followed by 0.
    bufferIndex = (bufferIndex + 1) % particleSystems.size();
    if (system) {
        system->Host()->SetActive(true);
        system->Host()->SetPosition(pos);
    }
    return system;
}

void ParticleBuffer::ShowParticle(const Vector3& pos, const Color& col) {
    if (particleSystems.empty()) return;
    // Colours the slot that Take is about to return. This has to come before the call below, which
    // emits and moves bufferIndex on.
    if (ParticleSystem* next = particleSystems[bufferIndex]) next->startColor = col;
    ShowParticle(pos, singleEmitCount);
}

void ParticleBuffer::ShowParticle(const Vector3& pos, int emitCount) {
    if (ParticleSystem* system = Take(pos)) system->Emit(emitCount);
}

void ParticleBuffer::EnableEmission(const Vector3& pos) {
    if (ParticleSystem* system = Take(pos)) system->emitting = true;
}

void ParticleBuffer::PlayParticles(const Vector3& pos) {
    if (ParticleSystem* system = Take(pos)) system->Play();
}

void ParticleBuffer::PlayParticles(const Vector3& pos, const SceneObject& lookAt) {
    if (ParticleSystem* system = Take(pos)) {
        system->Host()->LookAt(lookAt.Position());
        system->Play();
    }
}

void ParticleBuffer::PlayParticles(const Vector3& pos, const Quaternion& rot) {
    if (ParticleSystem* system = Take(pos)) {
        system->Host()->SetRotation(rot);
        system->Play();
    }
}

void ParticleBuffer::DisableEmission() {
    for (ParticleSystem* system : particleSystems)
        if (system) system->emitting = false;
}

void ParticleBuffer::StopParticles(bool clear) {
    for (ParticleSystem* system : particleSystems) {
        if (!system || !system->IsPlaying()) continue;
        system->Stop();
        // Without clear the slot stays active, so that particles still in the air are not hidden
        // with it.
        if (!clear) continue;
        system->Clear();
        system->Host()->SetActive(false);
    }
}

DESCRIBE(ParticleBuffer, Component) {
    FIELDS(firstParticle, particlesBufforCount, singleEmitCount);
}
