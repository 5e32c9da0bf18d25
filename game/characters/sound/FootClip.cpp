/*
 * Plays one randomly drawn clip on a source lent by the caller and eases its volume and pitch
 * while it sounds. PlayClip remembers the source and the clip; stopping and updating act only
 * while IsPlaying finds that same clip still on that source. This matters because several
 * FootClips take turns on the same sources.
 */
#include "game/characters/sound/FootClip.h"

#include "game/core/audio/SfxManager.h"
#include "game/core/utils/Extensions.h"
#include "sdk/foundation/core/ExtensionMethods.h"

using namespace engine;

bool FootClip::CanPlayClip(const AudioSource* source) const {
    return source && HasClips() && volume > 0.0001f && SfxManager::SfxEnabled();
}

bool FootClip::PlayClip(AudioSource* source, float volumeMultiplier, float pitchMultiplier) {
    if (!CanPlayClip(source)) return false;
    // CanPlayClip has ruled out an empty list, so there is a pick to dereference.
    playedClip = *Quorvane::PickRandom(clips);
    source->volume = volume * volumeMultiplier;
    source->pitch = Extensions::Random(minMaxPitch) * pitchMultiplier;
    source->loop = loop;
    source->SetClip(playedClip);
    source->Play();
    usedSource = source;
    return true;
}

bool FootClip::IsPlaying() const {
    return usedSource && usedSource->Clip() == playedClip && usedSource->IsPlaying();
}

void FootClip::StopClip() {
    if (!IsPlaying()) return;
    usedSource->Stop();
    usedSource = nullptr;
}

static float Eased(float from, float to) {
    static constexpr float EaseRate = 7;  // share of the missing way per second
    // At 0.02 s per frame the share is 0.14: a volume on its way from 0 to 1 is at 0.14 after one
    // frame and about 0.26 after two.
    return Lerp(from, to, EaseRate * Clock::FrameTime());
}

void FootClip::UpdateVolume(float factor_01, float volumeMultiplier) const {
    if (IsPlaying()) usedSource->volume = Eased(usedSource->volume, Clamp01(factor_01) * volume * volumeMultiplier);
}

void FootClip::UpdatePitch(float factor_01, float pitchMultiplier) const {
    if (IsPlaying())
        usedSource->pitch =
            Eased(usedSource->pitch, LerpFree(minMaxPitch.x, minMaxPitch.y, factor_01) * pitchMultiplier);
}

ENUM(FootTypeEnum, NONE, CONCRETE, GRASS, MUD, WATER, SAND, WOOD, METAL, SNOW);
DESCRIBE(FootClip) {
    FIELDS(volume, minMaxPitch, loop, playAlongWithDefault, clips);
}
DESCRIBE(CustomFootClip) {
    FIELDS(footTypeSound, clips);
}
