#pragma once
#include "engine/math/Random.h"
#include "game/core/audio/SfxManager.h"

/// One of the clips at a pitch of the range; nothing without clips.
inline void PlayHitSound(const std::vector<SfxManager::ClipType>& clips, engine::Vector2 pitchRange, float volume = 1) {
    const float pitch = engine::Random::Shared().Range(pitchRange.x, pitchRange.y);
    if (auto* sfx = SfxManager::Instance()) sfx->PlayRandomSound(clips, volume, pitch);
}
