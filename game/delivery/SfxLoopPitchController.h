#pragma once
#include "engine/scene/Component.h"

namespace engine {
class AudioSource;
}

/// An engine loop that sounds as fast as the player's vehicle drives.
class SfxLoopPitchController : public engine::Component {
public:
    float maxPitch = 1.5f;
    bool updatePitch = true;
    float speedPitchMultiplier = 1;
    bool updateVolume = true;
    float speedVolumeMultiplier = 1;
    engine::Ref<engine::AudioSource> audioSource;  ///< plays the loop

    void PlaySound();
    void StopSound();

    void OnStart() override { SetEnabled(false); }
    void OnUpdate() override;
};
