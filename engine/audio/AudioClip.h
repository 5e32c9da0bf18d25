#pragma once
#include <cstdint>
#include <future>
#include <memory>
#include <string>
#include <vector>

#include "engine/core/Asset.h"

namespace engine {

/// A sound: WAV or Ogg Vorbis. Its length is known without a sound device.
class AudioClip final : public Asset {
public:
    struct Samples {
        int channels = 1, rate = 0;
        std::vector<int16_t> values;  ///< channels side by side
    };

    AudioClip() = default;
    /// A silent clip.
    AudioClip(std::string name, float length);
    /// From the bytes of a file; null when they are no sound.
    static AudioClip* Read(std::string name, std::string content);

    float Length() const { return length; }  ///< seconds
    /// The decoded sound, for the voices of a device; empty for a silent clip.
    Samples Decode() const;
    /// The same on a thread of its own: a song takes longer than a frame.
    std::future<Samples> DecodeApart() const;

private:
    std::string content;
    float length = 0;
};

}  // namespace engine
