#pragma once
#include "game/core/audio/SfxManager.h"

/// Plays a sound effect where the scene has a manager for them.
inline void PlaySfx(SfxManager::ClipType clip) {
    if (SfxManager* sounds = SfxManager::Instance()) sounds->PlaySound(clip);
}

inline void StopSfx(SfxManager::ClipType clip) {
    if (SfxManager* sounds = SfxManager::Instance()) sounds->StopSound(clip);
}
