#pragma once
#include "engine/render/effects/ParticleSystem.h"
#include "game/level/Refs.h"
#include "game/level/particles/EffectTypeEnum.h"

namespace Effects {

/// Particle systems that are shown together; in use until the last of them has ended.
class Effect : public engine::Component {
public:
    EffectTypeEnum effectType = EffectTypeEnum::WaterSplash;
    Refs<engine::ParticleSystem> particles;
    engine::Vector3 positionOffset;

    EffectTypeEnum EffectType() const { return effectType; }
    bool IsUsed() const { return isUsed; }
    void SetIsUsed(bool used) { isUsed = used; }

    /// Nothing while it is in use.
    void Show(const engine::Vector3& position);
    void UpdateEffect();
    /// An empty list changes nothing.
    void SetParticles(Refs<engine::ParticleSystem> now);
    /// Nothing while it is in use.
    void Reset(bool clear);

private:
    bool isUsed = false;
};

}  // namespace Effects
