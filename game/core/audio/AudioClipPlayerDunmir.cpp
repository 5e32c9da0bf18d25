/*
 * Accompanies a level with sounds by stepping through three states. OnUpdate watches GameManager:
 * when gameplay starts it begins the start sound, and when gameplay stops it begins either the win
 * or the end sound, after which the component disables itself. A separate routine handles the
 * start of the level. The last index drawn from a list, except for wins, is kept in a static field
 * so that the next draw can avoid it.
 */
#include "game/core/audio/AudioClipPlayerDunmir.h"

#include "engine/math/Random.h"
#include "game/core/audio/SfxManager.h"
#include "game/core/flow/GameManager.h"

using namespace engine;

void AudioClipPlayerDunmir::OnStart() {
    if (!audioClipsOnLevelStart.empty()) StartRoutine(PlayOnLevelStart());
    SfxManager::SwitchAudioStateEvent.Subscribe(this, &AudioClipPlayerDunmir::SwitchAudio);
}

void AudioClipPlayerDunmir::SwitchAudio() {
    // Entities without a source have nothing to mute: they get one when first played, and
    // AudioEntity::Play does nothing while audio is off.
    for (const Clips* clips : {&audioClipsOnLevelStart, &audioClipsOnGameplayStart, &audioClipsOnGameplayEnd,
                               &audioClipsOnGameplayEndLevelWin})
        for (const AudioEntity& entity : *clips)
            if (entity.audioSource) entity.audioSource->mute = !SfxManager::AudioEnabled();
}

void AudioClipPlayerDunmir::OnUpdate() {
    if (state == State::scriptDisabled)
        SetEnabled(false);
    else if (state == State::waitingForGameplayStart && GameManager::inGameplay)
        BeginRun();
    else if (state == State::waitingForGameplayEnd && !GameManager::inGameplay)
        EndRun();
}

void AudioClipPlayerDunmir::BeginRun() {
    state = State::waitingForGameplayEnd;
    if (!audioClipsOnGameplayStart.empty()) StartRoutine(PlayOnGameplayStart());
    if (disableOnLevelStartAfterGameplayStart && onLevelStartAudioSource) onLevelStartAudioSource->Stop();
}

void AudioClipPlayerDunmir::EndRun() {
    state = State::scriptDisabled;
    if (GameManager::win) {
        if (!audioClipsOnGameplayEndLevelWin.empty()) StartRoutine(PlayOnWin());
    } else if (!audioClipsOnGameplayEnd.empty()) {
        StartRoutine(PlayOnGameplayEnd());
    }
}

// Needs at least one clip. A single one is played directly, because the loop below could never
// leave index 0 once it was the last. With 3 clips and a last index of 1, it draws until 0 or 2
// comes up.
void AudioClipPlayerDunmir::PlayAnother(Clips& clips, Static<int>& last) {
    if (!SfxManager::AudioEnabled()) return;
    const int count = int(clips.size());
    if (count == 1) return Play(clips[0]);
    int next;
    do next = Random::Shared().Range(0, count);
    while (next == last);
    last = next;
    Play(clips[next]);
}

Routine AudioClipPlayerDunmir::PlayOnLevelStart() {
    for (int frame = 0; frame < 5; ++frame) co_await EndOfFrame();
    co_await Seconds(delayOnLevelStart);
    if (!SfxManager::AudioEnabled()) co_return;
    const int forced = forceOnLevelStartClipIndexAtFirstGame;
    GameManager* game = GameManager::Instance();
    // An index of -1 or past the end of the list falls back to the random draw. A forced one is
    // stored as the last, so the next draw avoids it.
    if (forced >= 0 && forced < int(audioClipsOnLevelStart.size()) && game && game->AttemptsPerLevel() == 0) {
        lastOnLevelStartIndex = forced;
        Play(audioClipsOnLevelStart[forced]);
    } else {
        PlayAnother(audioClipsOnLevelStart, lastOnLevelStartIndex);
    }
    // Fetched after playing, since the first play may be what adds the source to this object.
    onLevelStartAudioSource = Get<AudioSource>();
}

Routine AudioClipPlayerDunmir::PlayOnGameplayStart() {
    co_await Seconds(delayOnGameplayStart);
    PlayAnother(audioClipsOnGameplayStart, lastOnGameplayStartIndex);
}

Routine AudioClipPlayerDunmir::PlayOnGameplayEnd() {
    co_await Seconds(delayOnGameplayEnd);
    PlayAnother(audioClipsOnGameplayEnd, lastOnGameplayEndIndex);
}

Routine AudioClipPlayerDunmir::PlayOnWin() {
    co_await Seconds(delayOnGameplayEndLevelWin);
    // EndRun has checked that the list isn't empty. No last index is kept here, so the same clip
    // may come twice in a row.
    Play(audioClipsOnGameplayEndLevelWin[Random::Shared().Range(0, int(audioClipsOnGameplayEndLevelWin.size()))]);
}

DESCRIBE(AudioClipPlayerDunmir, Component) {
    FIELDS(audioClipsOnLevelStart, delayOnLevelStart, disableOnLevelStartAfterGameplayStart,
           forceOnLevelStartClipIndexAtFirstGame, audioClipsOnGameplayStart, delayOnGameplayStart,
           audioClipsOnGameplayEnd, delayOnGameplayEnd, audioClipsOnGameplayEndLevelWin, delayOnGameplayEndLevelWin);
}
