#pragma once
#include <vector>

#include "engine/audio/AudioSource.h"

/// What feet step on.
enum class FootTypeEnum : int32_t { NONE, CONCRETE, GRASS, MUD, WATER, SAND, WOOD, METAL, SNOW };

/// The sound of a step, or a loop of the ground below the feet.
struct FootClip {
    float volume = 1;
    engine::Vector2 minMaxPitch{0.85f, 1.15f};
    bool loop = false;
    bool playAlongWithDefault = false;                  ///< a loop of some ground that doesn't silence the default ones
    std::vector<engine::Ref<engine::AudioClip>> clips;  ///< one of them by chance

    bool HasClips() const { return !clips.empty(); }
    bool CanPlayClip(const engine::AudioSource* source) const;
    bool PlayClip(engine::AudioSource* source, float volumeMultiplier, float pitchMultiplier);
    void StopClip();
    /// Its source may play something else by now.
    bool IsPlaying() const;

    // Ease a playing sound; the factors are 0..1.
    void UpdateVolume(float factor_01, float volumeMultiplier) const;
    void UpdatePitch(float factor_01, float pitchMultiplier) const;

    // What it plays
    engine::Ref<engine::AudioSource> usedSource;
    engine::Ref<engine::AudioClip> playedClip;
};

/// The sounds of one kind of ground.
struct CustomFootClip {
    FootTypeEnum footTypeSound = FootTypeEnum::NONE;
    std::vector<FootClip> clips{FootClip()};
};
