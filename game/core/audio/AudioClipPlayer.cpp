/*
 * Plays a list of sounds in turn, either one at the start or many in a routine that waits for each
 * to end and then pauses. When audio is switched off everything stops, and when it is switched on
 * the start is run again. StopAll ends the routines as well as the sounds, which includes stop
 * timers still waiting.
 */
#include "game/core/audio/AudioClipPlayer.h"

#include "game/core/audio/SfxManager.h"
#include "game/core/utils/Extensions.h"

using namespace engine;

void AudioClipPlayer::OnStart() {
    InitializeAudio();
    SfxManager::SwitchAudioStateEvent.Subscribe(this, &AudioClipPlayer::SwitchAudio);
}

void AudioClipPlayer::InitializeAudio() {
    if (!playOnStart) return;
    if (!loop) return PlayRandom();
    if (!playLoop.IsRunning()) playLoop = StartRoutine(PlayLoop());  // the music's switch comes here too
}

void AudioClipPlayer::SwitchAudio() {
    if (SfxManager::AudioEnabled())
        InitializeAudio();
    else
        StopAll();
}

void AudioClipPlayer::StartStopTimer() {
    if (useStopCoro) StartRoutine(StopLater());  // the first one ends them all
}

Routine AudioClipPlayer::StopLater() {
    co_await Seconds(stopTime);
    StopAll();
}

void AudioClipPlayer::PlayRandom(float pitch, float volume) {
    if (!SfxManager::AudioEnabled()) return;
    StartStopTimer();
    if (audioClips.empty()) return;
    // Only the starting point is random: a draw of 7 with 3 clips plays index 1, then 2, then 0.
    if (rand < 0) rand = Random::Shared().Range(0, 1000);
    AudioEntity& next = audioClips[rand++ % audioClips.size()];
    next.Play(*Host(), pitch, volume);
    lastAudio = next.audioSource;
}

Routine AudioClipPlayer::PlayLoop() {
    // The stop time counts from here and so includes the delay: with a stop time of 10 and a delay
    // of 3 seconds, 7 are left for sounds.
    StartStopTimer();
    co_await Seconds(delay);
    do {
        PlayRandom();
        while (lastAudio && lastAudio->IsPlaying()) co_await EndOfFrame();
        const float pause = Extensions::Random(intervalRange);
        co_await Seconds(pause);
    } while (loop);
}

void AudioClipPlayer::StopAll() {
    StopRoutines();
    for (AudioEntity& entity : audioClips) entity.Stop();
}

DESCRIBE(AudioClipPlayer, Component) {
    FIELDS(audioClips, delay, playOnStart, loop, intervalRange, useStopCoro, stopTime);
    OPERATION_AS(PlayRandom, static_cast<void (AudioClipPlayer::*)()>(&AudioClipPlayer::PlayRandom));
    OPERATIONS(StopAll);
}
