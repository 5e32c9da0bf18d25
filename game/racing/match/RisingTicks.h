#pragma once
#include "game/core/audio/SfxManager.h"
#include "game/core/utils/Vibration.h"

/// The ticks of a draw or a filling bar: two sounds in turn, each a little higher, felt in the hand.
struct RisingTicks {
    float pitch = 1;
    bool pitchMark = false;  ///< which of the two comes next

    void Play() {
        using enum SfxManager::ClipType;
        Vibration::PlayMediumVibe(true);
        if (auto* sounds = SfxManager::Instance())
            sounds->PlaySound(pitchMark ? resultPageTick : resultPageTick2, 1, pitch);
        pitchMark = !pitchMark;
        pitch += 0.01f;
    }
};
