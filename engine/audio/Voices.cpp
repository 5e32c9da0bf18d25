/*
 * Makes the sound device play what the audio sources report. Follow ranks the audible sounds,
 * frees voices whose sound is gone, starts voices for new sounds and adjusts each one; sounds and
 * voices are matched by the sound's id. The sources' own clock leads, and the device is only
 * corrected towards it. All functions share `state`, whose context stays null without a device,
 * and then Follow and Hold do nothing.
 */
#include "engine/audio/Voices.h"

#include <AL/al.h>
#include <AL/alc.h>

#include <algorithm>
#include <unordered_map>

#include "engine/audio/Audio.h"
#include "engine/audio/AudioSource.h"
#include "engine/render/Camera.h"

namespace engine {

namespace {

constexpr size_t MostVoices = 32;
constexpr float SpeedOfSound = 343;   ///< metres a second
constexpr float LargestDrift = 0.1f;  ///< seconds between the device and our own clock
constexpr float SongLength = 10;      ///< seconds from which a clip is decoded before it is played

/// A sound as it is heard from the main camera.
struct Heard {
    const AudioSource* source;
    const AudioSource::Sound* sound;
    float volume;
    Vector3 direction = Vector3::Forward;  ///< in the camera's axes
    float distance = 0;
};

struct Voice {
    ALuint name = 0;
    uint32_t sound = 0;  ///< 0 = free
    float distance = 0;
};

struct {
    ALCdevice* device = nullptr;
    ALCcontext* context = nullptr;
    std::vector<Voice> voices;
    std::unordered_map<uint32_t, ALuint> buffers;  ///< by the clips' identifiers
    std::unordered_map<uint32_t, std::future<AudioClip::Samples>> songs;
    bool isHeld = false;
} state;

float VolumeAt(const AudioSource& source, float distance) {
    if (source.rolloff == Rolloff::Linear) return 1 - InverseLerp(source.minDistance, source.maxDistance, distance);
    // With a minDistance of 1 a sound 4 away has 1/4 of its volume. Past maxDistance it falls no
    // further, so Inverse never reaches 0. The 0.001 prevents a division by zero.
    return source.minDistance / std::max({source.minDistance, std::min(distance, source.maxDistance), 0.001f});
}

Heard Hear(const AudioSource& source, const AudioSource::Sound& sound, const Camera* camera) {
    Heard heard{&source, &sound, Clamp01(source.volume * sound.volume) * Clamp01(Audio::masterVolume)};
    if (source.mute || source.pitch <= 0) heard.volume = 0;
    // Such a sound keeps its full volume, straight ahead at distance 0.
    if (!camera || source.spatialBlend <= 0) return heard;
    const Vector3 way = camera->Rotation().Inverse() * (source.Host()->Position() - camera->Position());
    heard.distance = way.Length();
    // A half spatial sound keeps half of its volume untouched: where VolumeAt gives 0.25, the
    // factor is 0.625.
    heard.volume *= Lerp(1, VolumeAt(source, heard.distance), source.spatialBlend);
    // A wide sound comes from all around.
    const float narrowness = source.spatialBlend * (1 - Clamp01(source.spread / 180));
    heard.direction = Lerp(Vector3::Forward, Normalized(way), narrowness);
    return heard;
}

// Called for the clip of every source in each frame, so a song is usually under way before it is
// played. The two lookups keep it from being decoded twice.
void Prepare(const AudioClip* clip) {
    if (!clip || clip->Length() < SongLength || state.buffers.contains(clip->Id())) return;
    if (!state.songs.contains(clip->Id())) state.songs[clip->Id()] = clip->DecodeApart();
}

std::vector<Heard> MostImportant() {
    std::vector<Heard> all;
    const Camera* camera = Camera::Main();
    for (const AudioSource* source : FindAll<AudioSource>()) {
        Prepare(source->Clip());
        for (const AudioSource::Sound* sound : source->Sounds()) {
            const Heard heard = Hear(*source, *sound, camera);
            if (heard.volume > 0.001f) all.push_back(heard);
        }
    }
    // Lower priority values come first, then louder sounds. The cut below therefore drops the
    // quietest of the least important.
    std::ranges::stable_sort(all, {}, [](const Heard& h) { return std::pair(h.source->priority, -h.volume); });
    if (all.size() > MostVoices) all.resize(MostVoices);
    return all;
}

ALuint BufferOf(const AudioClip& clip) {
    // The entry is made with 0 before decoding. A clip that yields no usable samples keeps this 0
    // and is not decoded again in every frame.
    const auto [entry, isNew] = state.buffers.try_emplace(clip.Id(), 0);
    if (!isNew) return entry->second;
    auto song = state.songs.extract(clip.Id());
    // get() waits if the thread is not done yet. Extracting the future also removes it, as its
    // result can be taken only once.
    const AudioClip::Samples samples = song ? song.mapped().get() : clip.Decode();
    if (samples.values.empty() || samples.channels > 2) return 0;
    alGenBuffers(1, &entry->second);
    alBufferData(entry->second, samples.channels == 1 ? AL_FORMAT_MONO16 : AL_FORMAT_STEREO16, samples.values.data(),
                 ALsizei(samples.values.size() * sizeof(int16_t)), samples.rate);
    return entry->second;
}

void Free(Voice& voice) {
    // OpenAL refuses to change the buffer of a source that is playing or paused, so the stop comes
    // first.
    alSourceStop(voice.name);
    alSourcei(voice.name, AL_BUFFER, 0);
    voice.sound = 0;
}

/// Null when there is nothing to hear or no voice left.
Voice* StartVoice(const Heard& heard) {
    const ALuint buffer = heard.sound->clip ? BufferOf(*heard.sound->clip) : 0;
    // Sound ids start at 1, so a search for 0 finds a free voice.
    const auto free = std::ranges::find(state.voices, 0u, &Voice::sound);
    if (!buffer || free == state.voices.end()) return nullptr;
    free->sound = heard.sound->id;
    // Without this the first DopplerPitch would measure a leap from the distance of the voice's
    // previous sound.
    free->distance = heard.distance;
    alSourcei(free->name, AL_BUFFER, ALint(buffer));
    alSourcef(free->name, AL_SEC_OFFSET, float(heard.sound->position));
    alSourcePlay(free->name);
    return &*free;
}

float DopplerPitch(const Heard& heard, Voice& voice) {
    // Stored before the early return, so the next frame compares with the latest distance in any
    // case.
    const float way = heard.distance - std::exchange(voice.distance, heard.distance);
    const float seconds = Clock::FrameDuration();
    if (seconds <= 0 || heard.source->spatialBlend <= 0) return 1;
    // Coming closer by 34.3 metres a second gives 343 / 308.7, about 1.11. The limits keep the
    // factor between about 0.5 and 2 and the divisor above 0.
    return SpeedOfSound / (SpeedOfSound + Clamp(way / seconds * heard.source->doppler, -170.0f, 340.0f));
}

void CorrectDrift(const Heard& heard, const Voice& voice) {
    const float position = float(heard.sound->position), length = heard.sound->clip->Length();
    float offset = 0;
    alGetSourcef(voice.name, AL_SEC_OFFSET, &offset);
    const float drift = std::fabs(offset - position);
    // In a loop of 3 seconds the device may be at 0.02 while our clock is at 2.99. The drift of
    // 2.97 is really 0.03 across the seam and is left alone. A sound that does not loop is not
    // corrected in its last 0.1 seconds, where the device may have finished already.
    const bool isRoundTheEnd = length - (heard.sound->loops ? drift : position) <= LargestDrift;
    if (drift <= LargestDrift || isRoundTheEnd) return;
    alSourcef(voice.name, AL_SEC_OFFSET, position);
    ALint playing = 0;
    alGetSourcei(voice.name, AL_SOURCE_STATE, &playing);
    // A source that has run out stays stopped when its offset is set, so it must be started again.
    if (playing != AL_PLAYING) alSourcePlay(voice.name);
}

void Adjust(const Heard& heard, Voice& voice) {
    alSourcef(voice.name, AL_GAIN, heard.volume);
    alSourcef(voice.name, AL_PITCH, heard.source->pitch * DopplerPitch(heard, voice));
    alSourcei(voice.name, AL_LOOPING, heard.sound->loops);
    // OpenAL's listener looks along negative z by default, so the z axis is turned around.
    alSource3f(voice.name, AL_POSITION, heard.direction.x, heard.direction.y, -heard.direction.z);
    CorrectDrift(heard, voice);
}

void CloseDevice() {
    for (Voice& voice : state.voices) {
        // Voices go before the buffers, since OpenAL does not delete a buffer that a source still
        // uses.
        Free(voice);
        alDeleteSources(1, &voice.name);
    }
    for (const auto& [clip, buffer] : state.buffers) alDeleteBuffers(1, &buffer);
    alcMakeContextCurrent(nullptr);
    if (state.context) alcDestroyContext(state.context);
    if (state.device) alcCloseDevice(state.device);
    // Dropping the futures of unfinished songs waits for their threads.
    state = {};
}

}  // namespace

bool Voices::Open() {
    if (state.context) return true;
    state.device = alcOpenDevice(nullptr);
    state.context = state.device ? alcCreateContext(state.device, nullptr) : nullptr;
    if (!state.context || !alcMakeContextCurrent(state.context)) {
        Log::Info("no sound device: the game goes on in silence");
        CloseDevice();
        return false;
    }
    for (size_t i = 0; i < MostVoices; ++i) {
        Voice voice;
        alGenSources(1, &voice.name);
        // Positions are relative to the listener, which therefore never has to be moved. The
        // device's own falloff is off because VolumeAt has already been applied.
        alSourcei(voice.name, AL_SOURCE_RELATIVE, AL_TRUE);
        alSourcef(voice.name, AL_ROLLOFF_FACTOR, 0);
        state.voices.push_back(voice);
    }
    return true;
}

void Voices::Follow() {
    if (!state.context) return;
    const std::vector<Heard> heard = MostImportant();
    // Freeing comes before starting, so that new sounds find the voices just given up.
    for (Voice& voice : state.voices)
        if (voice.sound && std::ranges::none_of(heard, [&](const Heard& h) { return h.sound->id == voice.sound; }))
            Free(voice);
    for (const Heard& one : heard) {
        const auto known = std::ranges::find(state.voices, one.sound->id, &Voice::sound);
        if (Voice* voice = known == state.voices.end() ? StartVoice(one) : &*known) Adjust(one, *voice);
    }
}

void Voices::Hold(bool isHeld) {
    // Acts only on a change; otherwise a pause or play would be sent in every frame.
    if (!state.context || std::exchange(state.isHeld, isHeld) == isHeld) return;
    for (const Voice& voice : state.voices)
        if (voice.sound) isHeld ? alSourcePause(voice.name) : alSourcePlay(voice.name);
}

}  // namespace engine
