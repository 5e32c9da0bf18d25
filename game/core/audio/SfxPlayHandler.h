#pragma once
#include <optional>

#include "game/core/audio/SfxManager.h"

/// Plays a slot of the sound-effects manager or a source of its own, with delay, duration and fades.
class SfxPlayHandler : public engine::Component {
public:
    using ClipType = SfxManager::ClipType;

    bool startOnCreation = false;
    bool stopOnDisable = false;  ///< loops always stop with their object
    bool loop = false;
    bool playOnlyInGameplay = false;
    float playDuration = -1;  ///< seconds; 0 or less: until its end
    float volume = 1, pitch = 1;
    float pitchRandomEnd = -1;                   ///< from 0 on: the pitch is drawn between `pitch` and this
    float delay = 0;                             ///< seconds
    float startTime = 0;                         ///< seconds in the clip
    bool useTimeForDelay = false;                ///< the delay runs in game time, not in real time
    engine::Vector2 normStartTimeRange{-1, -1};  ///< seconds; draws the start when either is 0 or more

    std::vector<ClipType> clips;                                 ///< one of them plays
    std::vector<engine::Ref<engine::AudioSource>> audioSources;  ///< own ones go before the slots

    bool useStartDuration = false;  ///< fades in
    float startDuration = 1, startVolume = 0.5f, startPitch = 0.5f;
    bool useStopDuration = false;  ///< fades out
    float stopDuration = 1, stopVolume = 0.5f, stopPitch = 0.5f;

    bool playTossingCoinsSound = false;  ///< in place of all others
    float playTossingDuration = 300;     ///< seconds

    void OnCreate() override;
    void OnUpdate() override;
    void OnDisable() override;
    void OnDestroy() override;

    std::vector<ClipType>& Clips() { return clips; }
    void InvokePlaySfx();
    /// A source chosen before goes before the slot.
    void PlaySfx(ClipType sfx, float volume, float pitch, float delay, float startTime, bool loop);
    void StopSfx();
    /// At once when the fade takes no time.
    void StopSfx(float stopDuration, float endVolume, float endPitch);
    /// Also while a start or a stop is pending.
    bool IsPlaying() const;

private:
    DESCRIBED;
    struct Tone {
        float volume, pitch;
    };

    float StartPosition() const;
    /// False when there is none.
    bool ChooseSound();
    void Play(Tone tone, float delay, float startTime, bool loop);
    void SetTone(Tone tone);
    engine::Routine Fade(float seconds, Tone from, Tone to, bool stopsThen);
    void StopAtOnce();
    void Silence();

    std::optional<ClipType> playedSfx;
    engine::Ref<engine::AudioSource> playedSource;
    float playedPitch = 1;  ///< as drawn
    bool waitForPlay = false, waitForStop = false;
    bool canStopOnDisable = false;  ///< started since the last stop
    double playTime = -1;           ///< game time at which the delay of the last start ends
    engine::RoutineHandle fade;
};
