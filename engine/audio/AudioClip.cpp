/*
 * Recognises a sound's bytes as WAV or else Ogg Vorbis and turns them into 16-bit samples. Loading
 * only measures the length and keeps the undecoded bytes in the clip; each Decode or DecodeApart
 * makes the samples anew from them. The WAV reader returns a view into the bytes it was given, so
 * these must outlive it.
 */
#include "engine/audio/AudioClip.h"

#define STB_VORBIS_HEADER_ONLY
#include <stb/stb_vorbis.h>

#include <cstring>
#include <optional>

#include "engine/storage/Resources.h"

namespace engine {

namespace {

/// A sound as it lies in a WAV file.
struct Wave {
    int channels = 0, rate = 0, sampleBytes = 0;
    std::string_view data;
};

// Lowest byte first: the bytes 44 AC 00 00 give 0xAC44, which is 44100. The caller makes sure that
// `size` bytes stand at `at`.
uint32_t Number(std::string_view bytes, size_t at, int size) {
    uint32_t number = 0;
    for (int i = size; i-- > 0;) number = number << 8 | uint8_t(bytes[at + i]);
    return number;
}

std::optional<Wave> ReadWave(std::string_view file) {
    constexpr int plain = 1, extended = 0xFFFE;
    if (file.size() < 12 || !file.starts_with("RIFF") || file.substr(8, 4) != "WAVE") return std::nullopt;
    Wave wave;
    for (size_t at = 12; at + 8 <= file.size();) {
        const std::string_view kind = file.substr(at, 4);
        const size_t size = Number(file, at + 4, 4);
        // substr shortens a chunk that claims more than the file holds, so a cut-off recording is
        // read as far as it goes.
        const std::string_view chunk = file.substr(at + 8, size);
        if (kind == "fmt " && chunk.size() >= 16) {
            const int format = int(Number(chunk, 0, 2));
            if (format != plain && format != extended) return std::nullopt;
            wave.channels = int(Number(chunk, 2, 2));
            wave.rate = int(Number(chunk, 4, 4));
            wave.sampleBytes = int(Number(chunk, 14, 2)) / 8;
        }
        if (kind == "data") wave.data = chunk;
        // Chunks of odd size are followed by a padding byte that the size leaves out: 5 bytes take
        // 8 + 5 + 1 = 14.
        at += 8 + size + size % 2;
    }
    const bool isWhole = wave.channels > 0 && wave.rate > 0 && wave.sampleBytes > 0 && wave.data.data();
    return isWhole ? std::optional(wave) : std::nullopt;
}

using Vorbis = std::unique_ptr<stb_vorbis, decltype(&stb_vorbis_close)>;
Vorbis OpenVorbis(const std::string& file) {
    const auto* bytes = reinterpret_cast<const unsigned char*>(file.data());
    return {stb_vorbis_open_memory(bytes, int(file.size()), nullptr, nullptr), &stb_vorbis_close};
}

// 176400 data bytes of 16-bit stereo at 44100 last 176400 / 4 / 44100 = 1 second. The result -1
// means no sound at all, while 0 is a valid, empty one.
float LengthOf(const std::string& file) {
    if (const auto wave = ReadWave(file))
        return float(double(wave->data.size()) / (wave->channels * wave->sampleBytes) / wave->rate);
    const Vorbis vorbis = OpenVorbis(file);
    return vorbis ? stb_vorbis_stream_length_in_seconds(vorbis.get()) : -1;
}

Object* ReadClip(const PackedFile& file, const Type&) {
    // Without a slash rfind gives npos, and npos + 1 wraps to 0, which keeps the whole path.
    return AudioClip::Read(file.path.substr(file.path.rfind('/') + 1), file.content);
}
RESOURCE_READER(AudioClip, ReadClip, ".wav", ".ogg");

}  // namespace

AudioClip::AudioClip(std::string clipName, float length) : length(length) {
    name = std::move(clipName);
}

AudioClip* AudioClip::Read(std::string name, std::string content) {
    const float length = LengthOf(content);
    if (length < 0) return nullptr;
    AudioClip* clip = Make<AudioClip>(std::move(name), length);
    clip->content = std::move(content);
    return clip;
}

static AudioClip::Samples DecodeFile(const std::string& content) {
    AudioClip::Samples samples;
    if (const auto wave = ReadWave(content)) {
        samples = {wave->channels, wave->rate, {}};
        const size_t size = wave->sampleBytes;
        // Single bytes are unsigned around 128: 128 becomes 0 and 0 becomes -32768. An incomplete
        // sample at the end is left out.
        for (size_t end = size; end <= wave->data.size(); end += size)  // the two highest bytes say enough
            samples.values.push_back(size == 1 ? int16_t((uint8_t(wave->data[end - 1]) - 128) * 256)
                                               : int16_t(Number(wave->data, end - 2, 2)));
    } else if (const Vorbis vorbis = OpenVorbis(content)) {
        const stb_vorbis_info info = stb_vorbis_get_info(vorbis.get());
        samples = {info.channels, int(info.sample_rate), {}};
        samples.values.resize(size_t(stb_vorbis_stream_length_in_samples(vorbis.get())) * info.channels);
        const int read = stb_vorbis_get_samples_short_interleaved(vorbis.get(), info.channels, samples.values.data(),
                                                                  int(samples.values.size()));
        // The decoder counts samples per channel and may deliver fewer than announced, so the
        // unfilled rest is cut off.
        samples.values.resize(size_t(read) * info.channels);
    }
    return samples;
}

AudioClip::Samples AudioClip::Decode() const {
    return DecodeFile(content);
}

std::future<AudioClip::Samples> AudioClip::DecodeApart() const {
    // The thread works on its own copy, so the clip may go away meanwhile. The future has to be
    // kept, as its destructor waits for the thread.
    return std::async(std::launch::async, [copy = content] { return DecodeFile(copy); });
}

DESCRIBE(AudioClip, Asset) {}

}  // namespace engine
