#pragma once
#include <vector>

#include "engine/math/Random.h"
#include "game/core/audio/SfxManager.h"

/// One of the clips at a pitch of the range; nothing without clips.
inline void PlayHitSound(const std::vector<SfxManager::ClipType>& clips, engine::Vector2 pitchRange) {
    SfxManager* sfx = SfxManager::Instance();
    if (clips.empty() || !sfx) return;
    engine::Random& random = engine::Random::Shared();
    const SfxManager::ClipType clip = clips[random.Range(0, int(clips.size()))];
    sfx->PlaySound(clip, 1, random.Range(pitchRange.x, pitchRange.y), 0, 0, false);
}
