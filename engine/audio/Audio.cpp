/*
 * Holds the master volume and a journal of started sounds, and ties sources, videos and voices to
 * the phases of the loop.
 */
#include "engine/audio/Audio.h"

#include "engine/audio/AudioSource.h"
#include "engine/audio/VideoPlayer.h"
#include "engine/audio/Voices.h"

namespace engine {

Static<float> Audio::masterVolume(1.0f);

static constexpr size_t LongestJournal = 10000;
static Static<std::vector<PlayedSound>> played;

const std::vector<PlayedSound>& Audio::Played() {
    return played;
}

void Audio::Note(PlayedSound sound) {
    // Dropping 5000 entries at once keeps the order and spares shifting the whole journal at every
    // further start.
    if (played.size() >= LongestJournal) played.erase(played.begin(), played.begin() + LongestJournal / 2);
    played.push_back(std::move(sound));
}

bool Audio::OpenDevice() {
    return Voices::Open();
}

/// Sounds and videos run in real time, whatever the time scale.
static void AdvanceSound() {
    const double seconds = Clock::FrameDuration();
    AudioSource::AdvanceAll(seconds);
    VideoPlayer::AdvanceAll(seconds);
    // Comes last so that the voices see the positions just advanced.
    Voices::Follow();
}
PHASE_HOOK(Phase::Sound, AdvanceSound);

static void HoldWhileAway() {
    Voices::Hold(Loop::IsAway());
}
PHASE_HOOK(Phase::Application, HoldWhileAway);

}  // namespace engine
