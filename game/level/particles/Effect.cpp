/*
 * Plays a group of particle systems as one reusable effect. Show claims it, and UpdateEffect gives
 * it back once none of them is playing, so UpdateEffect has to be called regularly, as EffectMaker
 * does.
 */
#include "game/level/particles/Effect.h"

using namespace engine;

namespace Effects {

void Effect::Show(const Vector3& position) {
    if (isUsed) return;
    isUsed = true;
    SetPosition(position + positionOffset);
    for (ParticleSystem* system : particles)
        if (system) system->Play();
}

void Effect::UpdateEffect() {
    const auto isPlaying = [](const ParticleSystem* system) { return system && system->IsPlaying(); };
    // Can only clear the flag: a free effect stays free even if one of its systems plays.
    isUsed = isUsed && std::ranges::any_of(particles, isPlaying);
}

void Effect::SetParticles(Refs<ParticleSystem> now) {
    if (!now.empty()) particles = std::move(now);
}

void Effect::Reset(bool clear) {
    if (isUsed) return;
    for (ParticleSystem* system : particles) {
        if (!system) continue;
        system->Stop();
        if (clear) system->Clear();
    }
}

}  // namespace Effects

using Effects::Effect;
DESCRIBE(Effect, engine::Component) {
    FIELDS(effectType, particles, positionOffset);
}
ENUM(Effects::EffectTypeEnum, WaterSplash, LENGTH);
