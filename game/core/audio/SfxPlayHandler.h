#pragma once
#include "game/core/audio/SfxManager.h"

/// Plays one sound effect of a list.
class SfxPlayHandler : public engine::Component {
public:
    std::vector<SfxManager::ClipType> clips;

    void InvokePlaySfx() {}
    void StopSfx() {}
    void StopSfx(float stopDuration, float endVolume, float endPitch) {
        (void)stopDuration, (void)endVolume, (void)endPitch;
    }
};
