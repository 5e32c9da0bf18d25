#pragma once
#include <vector>

#include "game/core/audio/AudioEntity.h"

/// Plays its own sounds in turn from a random start, once or again and again with pauses.
class AudioClipPlayer : public engine::Component {
public:
    std::vector<AudioEntity> audioClips;
    float delay = 0;  ///< seconds before the first sound of a loop
    bool playOnStart = false;
    bool loop = false;
    engine::Vector2 intervalRange{1, 2};  ///< seconds between the sounds of a loop
    bool useStopCoro = false;             ///< all ends `stopTime` seconds after a start
    float stopTime = 10;

    void OnStart() override;

    /// The next sound in turn. Negative values keep the source's own.
    void PlayRandom() { PlayRandom(-1); }
    void PlayRandom(float pitch, float volume = -1);
    void StopAll();

private:
    void InitializeAudio();
    void SwitchAudio();
    void StartStopTimer();
    engine::Routine StopLater();
    engine::Routine PlayLoop();

    int rand = -1;  ///< whose turn it is; -1: not drawn yet
    engine::Ref<engine::AudioSource> lastAudio;
    engine::RoutineHandle playLoop;
};
