#pragma once
#include "engine/core/Static.h"
#include "game/characters/sound/FootClip.h"

namespace engine {
class ClipPlayer;
}

/// The moments of an animation clip at which a foot touches the ground.
struct FootAnimEvent {
    std::string clipName = "RideLoop";
    std::vector<float> eventTimes;                         ///< seconds of the clip, ascending
    bool customAnimIgnoreJumpMute = false;                 ///< the extra sound is for jumps only
    FootClip customAnimClip{.minMaxPitch = {0.7f, 1.2f}};  ///< an extra sound of this clip

    /// Adds a source for the extra sound; false without any times.
    bool Init(engine::SceneObject& object);
    /// Whether a foot touches the ground now.
    bool Update(engine::ClipPlayer& anim, float volumeMultiplier, float pitchMultiplier);
    void UpdateCustomClip(engine::ClipPlayer& anim, float volumeFactor, float pitchFactor, float volumeMultiplier,
                          float pitchMultiplier) const;

    void AddEventTime(float time);
    void ClearEventTimes();
    /// The clip begins anew.
    void ResetFiredStatus();
    void PlayCustomClip(float volumeMultiplier, float pitchMultiplier);
    void StopCustomClip() { customAnimClip.StopClip(); }

private:
    /// Of all feet, game time; -1: none yet.
    static inline engine::Static<double> lastPlayedSoundTime{-1};

    size_t eventIndex = 0;       ///< next time to wait for; past the last one until the clip begins anew
    float currentAnimTime = -1;  ///< as of the last frame
    engine::Ref<engine::AudioSource> customAnimClipSource;
};
