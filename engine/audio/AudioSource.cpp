/*
 * Keeps the state of a source by time alone, without touching a device. The play methods set up
 * one main sound and a list of extra ones, AdvanceAll moves their positions and drops what has
 * ended, and Sounds lists what is to be heard. Every start passes through Begin for a new id,
 * which tells a restart from the run before.
 */
#include "engine/audio/AudioSource.h"

#include "engine/audio/Audio.h"

namespace engine {

/// Frames rarely add up to a sound's length exactly.
static constexpr double Rounding = 1e-5;

void AudioSource::SetClip(AudioClip* now) {
    if (clip == now) return;
    Stop();
    clip = now;
}

void AudioSource::SetPosition(float seconds) {
    // Without a clip this is 0. The written value outlasts a wait or pause until Rewind uses it or
    // Stop clears it.
    writtenPosition = Clamp(seconds, 0.0f, clip ? clip->Length() : 0.0f);
    main.position = *writtenPosition;
}

/// Gives a sound its own identity and a line in the journal.
void AudioSource::Begin(Sound& sound) const {
    static Static<uint32_t> lastId;
    sound.id = ++lastId.Value();
    sound.startFrame = Clock::FrameCount();
    Audio::Note({sound.clip, volume * sound.volume, pitch, sound.loops, Clock::RealTime()});
}

/// To where the next start begins.
void AudioSource::Rewind() {
    const double place = state == State::Paused ? main.position : 0;
    // The exchange empties writtenPosition, so a written place counts for one start only.
    main.position = std::exchange(writtenPosition, std::nullopt).value_or(place);
}

void AudioSource::Start() {
    main.clip = clip;
    main.loops = loop;
    state = State::Playing;
    Begin(main);
}

void AudioSource::Play() {
    if (!CanPlay(clip)) return;
    Rewind();
    for (Sound& sound : others) sound.isPaused = false;
    Start();
}

void AudioSource::PlayDelayed(float seconds) {
    if (!CanPlay(clip)) return;
    Rewind();
    // Keeps Advance from taking the time of the current frame off the delay.
    main.startFrame = Clock::FrameCount();
    state = State::Waiting;
    delay = seconds;
}

void AudioSource::PlayOnce(AudioClip* sound, float soundVolume) {
    if (!CanPlay(sound)) return;
    others.push_back({.clip = sound, .volume = soundVolume});
    Begin(others.back());
}

void AudioSource::Pause() {
    if (state != State::Stopped) state = State::Paused;
    for (Sound& sound : others) sound.isPaused = true;
}

void AudioSource::Stop() {
    state = State::Stopped;
    main.position = 0;
    writtenPosition.reset();
    others.clear();
}

bool AudioSource::IsPlaying() const {
    return state == State::Waiting || state == State::Playing ||
           std::ranges::any_of(others, [](const Sound& sound) { return !sound.isPaused; });
}

// The pointers lead into the source itself and hold only until its sounds are started, advanced or
// stopped.
std::vector<const AudioSource::Sound*> AudioSource::Sounds() const {
    std::vector<const Sound*> heard;
    if (state == State::Playing) heard.push_back(&main);
    for (const Sound& sound : others)
        if (!sound.isPaused) heard.push_back(&sound);
    return heard;
}

void AudioSource::OnEnable() {
    if (playOnActivate) Play();
}

/// False when the sound has ended.
bool AudioSource::MoveOn(Sound& sound, double seconds) const {
    // At a pitch of 0 or less the position stands still, so such a sound never ends by itself.
    if (pitch <= 0 || sound.startFrame == Clock::FrameCount()) return true;
    const double length = sound.clip ? sound.clip->Length() : 0;
    sound.position += seconds * pitch;
    if (sound.position < length - Rounding) return true;
    // A loop keeps its overshoot: 2.03 seconds in a clip of 2 become 0.03. The check for 0 avoids
    // a NaN from fmod.
    sound.position = length > 0 ? std::fmod(sound.position, length) : 0;
    return sound.loops;
}

void AudioSource::Advance(double seconds) {
    std::erase_if(others, [&](Sound& sound) { return !sound.isPaused && !MoveOn(sound, seconds); });
    if (state == State::Waiting && main.startFrame != Clock::FrameCount()) {
        delay -= seconds;
        if (delay > Rounding) return;
        Start();
        // Start has just set startFrame to this frame, which would make MoveOn skip it. With a
        // delay of 0.010 and a frame of 0.016 the sound moves on by the remaining 0.006.
        main.startFrame = 0;  // what is left of the frame is heard already
        seconds = -delay;
    }
    // Copied in every frame so that a change of `loop` takes effect while the sound plays.
    main.loops = loop;
    if (state != State::Playing || MoveOn(main, seconds)) return;
    state = State::Stopped;
    main.position = 0;
}

void AudioSource::AdvanceAll(double seconds) {
    for (AudioSource* source : FindAll<AudioSource>())
        if (source->IsEnabled()) source->Advance(seconds);
}

ENUM(Rolloff, Linear, Inverse);
DESCRIBE(AudioSource, Component) {
    FIELDS(clip, volume, pitch, loop, mute, playOnActivate, spatialBlend, minDistance, maxDistance, rolloff, doppler,
           spread, priority);
    OPERATIONS(Play, PlayDelayed, Pause, Stop);
}

}  // namespace engine
