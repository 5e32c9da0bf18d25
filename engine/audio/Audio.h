#pragma once
#include <vector>

#include "engine/audio/AudioClip.h"
#include "engine/core/Ref.h"
#include "engine/core/Static.h"

namespace engine {

/// A sound that was started.
struct PlayedSound {
    Ref<AudioClip> clip;
    float volume = 1, pitch = 1;
    bool loop = false;
    double realTime = 0;
};

/// All that is heard. The listener is the main camera.
class Audio {
public:
    static Static<float> masterVolume;  ///< 0..1

    /// The latest starts in order; what tests read.
    static const std::vector<PlayedSound>& Played();
    static void Note(PlayedSound sound);

    /// For the window: from now on sounds are heard. False without a sound device; the game goes on in silence.
    static bool OpenDevice();
};

}  // namespace engine
