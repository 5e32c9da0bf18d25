#pragma once
#include "engine/audio/AudioSource.h"

/// A sound of a list. It gets a source of its own when it is first played.
struct AudioEntity {
    engine::Ref<engine::AudioClip> clip;
    engine::Ref<engine::AudioSource> audioSource;
    float delay = 0;  ///< seconds
    bool loop = false;
    bool sfx3d = false;  ///< heard from its place, up to 40 m away

    /// On an object made for it.
    void Play();
    /// Without sound effects nothing plays. Pitches of 0 or less and volumes below 0 keep the source's own.
    void Play(engine::SceneObject& parent, float pitch = -1, float volume = -1);
    void Stop();
    bool IsPlaying() const { return audioSource && audioSource->IsPlaying(); }
};
