/*
 * Ties a particle effect to a wheel. Enable scales the rates for the road, and UpdateParticles
 * then moves the effect along and keeps it emitting until Disable.
 */
#include "game/racing/match/ChunkParticles.h"

#include "game/racing/match/CarType.h"

using namespace engine;

void ChunkParticles::SetUp() {
    // Runs once, whichever method comes first. A second pass would take rates already scaled for
    // the designed ones.
    if (std::exchange(isReady, true)) return;
    if (!particles) particles = Get<ParticleSystem>();
    particles->playOnActivate = particles->prewarm = particles->emitting = false;
    pariclesRateOverTime = particles->rate;
    pariclesRateOverDistance = particles->rateOverDistance;
}

bool ChunkParticles::HasWheel(const CarType& carType) const {
    return wheelIndex >= 0 && wheelIndex < int(carType.WheelTrans().size());
}

void ChunkParticles::Enable(CarType* carType, float speedMultiplier, bool ignoreMove) {
    SetUp();
    if (ignoreMove) {
        // The next two updates only count down; the third emits again, at the new wheel.
        ignoreFrames = 2;
        particles->emitting = false;
    }
    const float share = useSpeedMultiplier ? Clamp01(speedMultiplierFactor.Evaluate(speedMultiplier)) : 1;
    // Scaled from the designed rate, so repeated calls don't add up: a share of 0.5 is always half
    // of it.
    particles->rate = pariclesRateOverTime * share;
    particles->rateOverDistance = pariclesRateOverDistance * share;
    if (HasWheel(*carType)) particles->SetPosition(carType->GetWheelParticlePos(wheelIndex));
}

void ChunkParticles::Disable() {
    SetUp();
    particles->emitting = false;
}

void ChunkParticles::UpdateParticles(CarType* carType) {
    if (ignoreFrames > 0) return void(--ignoreFrames);
    if (!HasWheel(*carType)) return;
    if (!particles->IsPlaying()) particles->Play();
    particles->emitting = true;
    particles->SetPosition(carType->GetWheelParticlePos(wheelIndex));
}

DESCRIBE(ChunkParticles, Component) {
    FIELDS(particles, useSpeedMultiplier, speedMultiplierFactor, wheelIndex);
}
