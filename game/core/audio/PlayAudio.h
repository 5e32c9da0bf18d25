#pragma once
#include <vector>

#include "engine/audio/AudioSource.h"

/// Plays a source of the scene after a delay, maybe again and again, and when the vehicle first comes by.
class PlayAudio : public engine::Component {
public:
    float rand = 1;  ///< how likely a call plays
    engine::Ref<engine::AudioSource> audioSource;
    std::vector<engine::Ref<engine::AudioSource>> randAudio;  ///< one of them, without `audioSource`
    float delay = 0;                                          ///< seconds
    bool playOnStart = true;
    bool loop = false;
    std::vector<float> intervalRange{0, 1};  ///< seconds between repetitions; without two values it plays once
    bool checkIsPlaying = false;             ///< repeats only after the last sound has ended
    bool decreaseVolumeAfterGameplayStart = false;
    float decreaseVolumeFactor = 0.01f;  ///< a second

    void OnStart() override;
    void OnTriggerEnter(engine::Collider& other) override;

    void PlaySound();

private:
    void SwitchAudio();
    engine::Routine PlayAgainAndAgain();
    engine::Routine FadeInGameplay();

    engine::Ref<engine::AudioSource> lastAudio;
    bool played = false;
};
