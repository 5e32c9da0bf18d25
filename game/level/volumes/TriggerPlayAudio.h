#pragma once
#include "engine/audio/AudioSource.h"
#include "game/level/Refs.h"

/// Plays one of its clips when the player comes in.
class TriggerPlayAudio : public engine::Component {
public:
    Refs<engine::AudioClip> audioClips;
    bool onlyOnce = true;

    engine::Ref<engine::AudioSource> audioSource;

    void PlayAudio();

    void OnCreate() override;
    void OnTriggerEnter(engine::Collider& other) override;
};
