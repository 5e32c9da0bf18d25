/*
 * Plays a fixed source, or one drawn from randAudio if none is set, at the start, repeatedly or
 * when a car enters the trigger. All of these go through PlaySound, which also leaves it to chance
 * whether anything plays. Switching audio off mutes the sources and doesn't stop them, so they can
 * become audible again midway. A separate routine can fade out the fixed source once gameplay has
 * begun.
 */
#include "game/core/audio/PlayAudio.h"

#include "engine/math/Random.h"
#include "engine/physics/Collider.h"
#include "game/core/audio/SfxManager.h"
#include "game/core/flow/GameManager.h"
#include "game/vehicles/VehicleLayers.h"

using namespace engine;

void PlayAudio::OnStart() {
    if (playOnStart) StartRoutine(PlayAgainAndAgain());
    if (decreaseVolumeAfterGameplayStart) StartRoutine(FadeInGameplay());
    SfxManager::SwitchAudioStateEvent.Subscribe(this, &PlayAudio::SwitchAudio);
}

void PlayAudio::SwitchAudio() {
    const bool isMuted = !SfxManager::AudioEnabled();
    if (audioSource) {
        audioSource->mute = isMuted;
        return;
    }
    for (AudioSource* source : randAudio)
        if (source) source->mute = isMuted;
}

void PlayAudio::PlaySound() {
    Random& random = Random::Shared();
    // With rand at 0.25 a draw of 0.6 plays nothing, so about one call in four is heard.
    if (random.Value() > rand) return;
    AudioSource* source = audioSource;
    if (!source && !randAudio.empty()) source = randAudio[random.Range(0, int(randAudio.size()))];
    if (!source) return;
    source->mute = !SfxManager::AudioEnabled();
    source->Play();
    lastAudio = source;
}

Routine PlayAudio::PlayAgainAndAgain() {
    co_await Seconds(delay);
    PlaySound();
    while (intervalRange.size() >= 2) {
        const float pause = Random::Shared().Range(intervalRange[0], intervalRange[1]);
        // The pause runs while the sound plays: after a pause of 3 seconds, a sound of 10 holds
        // back the next for about 7 more if checkIsPlaying is set.
        co_await Seconds(pause);
        while (checkIsPlaying && lastAudio && lastAudio->IsPlaying()) co_await EndOfFrame();
        if (!loop) co_return;
        PlaySound();
    }
}

void PlayAudio::OnTriggerEnter(Collider& other) {
    if (played || other.Host()->layer != VehicleLayers::CarLayerValue()) return;
    played = true;
    PlaySound();
}

Routine PlayAudio::FadeInGameplay() {
    do co_await NextFrame();
    while (!GameManager::inGameplay);
    if (!SfxManager::AudioEnabled()) co_return;
    while (audioSource && audioSource->volume > 0) {
        // The factor is the volume lost per second: from 1, a factor of 0.5 takes 2 seconds to
        // reach silence.
        audioSource->volume -= Clock::FrameTime() * decreaseVolumeFactor;
        co_await NextFrame();
    }
}

DESCRIBE(PlayAudio, Component) {
    FIELDS(rand, audioSource, randAudio, delay, playOnStart, loop, intervalRange, checkIsPlaying,
           decreaseVolumeAfterGameplayStart, decreaseVolumeFactor);
    OPERATIONS(PlaySound);
}
