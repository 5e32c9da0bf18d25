#pragma once
#include <optional>
#include <vector>

#include "engine/audio/AudioClip.h"
#include "engine/scene/Component.h"

namespace engine {

enum class Rolloff { Linear, Inverse };

/// Plays sounds from its object. Positions and ends are kept by the engine's own clock in real time,
/// with or without a device; a paused application holds them.
class AudioSource final : public Component {
public:
    float volume = 1;  ///< kept as written, 0..1 when mixed
    float pitch = 1;   ///< 0 or less: silent, but playing
    bool loop = false;
    bool mute = false;
    bool playOnActivate = true;

    // How it is heard in the room.
    float spatialBlend = 0;  ///< 0 = everywhere alike, 1 = from the object's place
    float minDistance = 1, maxDistance = 500;
    Rolloff rolloff = Rolloff::Inverse;
    float doppler = 1;
    float spread = 0;    ///< degrees
    int priority = 128;  ///< lower ones are heard first when there are too many

    AudioClip* Clip() const { return clip; }
    /// Another clip stops the source.
    void SetClip(AudioClip* now);

    /// Starts where the position was written since the last start. Else a paused one goes on and any other
    /// begins at 0. Nothing without a clip or while switched off.
    void Play();
    /// In real time; it counts as playing while it waits.
    void PlayDelayed(float seconds);
    /// Beside whatever plays.
    void PlayOnce(AudioClip* sound, float soundVolume = 1);
    void Pause();
    void Stop();
    bool IsPlaying() const;

    /// Seconds in the clip; falls back at each loop.
    float Position() const { return float(main.position); }
    void SetPosition(float seconds);

    void OnEnable() override;
    void OnDisable() override { Stop(); }

    /// One sound under way; the voices of a device follow it.
    struct Sound {
        uint32_t id = 0;  ///< new at every start
        Ref<AudioClip> clip;
        float volume = 1;  ///< times that of the source
        bool loops = false, isPaused = false;
        double position = 0;
        uint64_t startFrame = 0;  ///< no time has passed for it in that frame
    };
    /// What is to be heard now.
    std::vector<const Sound*> Sounds() const;

    /// One frame of all sources.
    static void AdvanceAll(double seconds);

private:
    DESCRIBED;
    enum class State { Stopped, Waiting, Playing, Paused };

    bool CanPlay(const AudioClip* wanted) const { return wanted && IsOn(); }
    void Rewind();
    void Start();
    void Begin(Sound& sound) const;
    void Advance(double seconds);
    bool MoveOn(Sound& sound, double seconds) const;

    Ref<AudioClip> clip;
    Sound main;
    std::vector<Sound> others;  ///< from PlayOnce
    State state = State::Stopped;
    double delay = 0;
    std::optional<float> writtenPosition;  ///< since the last start
};

}  // namespace engine
