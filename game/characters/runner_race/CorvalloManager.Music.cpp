/*
 * Chooses what is heard: in the menu the menu music and the level's ambience, in a race the
 * level's music while the menu music fades out. UpdateMusic can be called repeatedly and brings
 * the sources in line with the current settings. It runs after StartMusic's wait, when audio is
 * switched, after a level loads and at the start of a race.
 */
#include "game/characters/runner_race/CorvalloManager.h"
#include "engine/audio/AudioSource.h"
#include "engine/storage/SettingsStore.h"
#include "game/core/audio/SfxManager.h"
#include "game/core/flow/GameManager.h"

using namespace engine;

static constexpr const char* NeedToDisableMusicKey = "needToDisableMusic";

bool CorvalloManager::needToDisableMusic() {
    // A missing key reads as 1, so the first launch answers yes.
    return SettingsStore::GetInt(NeedToDisableMusicKey, 1) == 1;
}

void CorvalloManager::SetNeedToDisableMusic(bool need) {
    SettingsStore::SetInt(NeedToDisableMusicKey, need);
    SettingsStore::Save();
}

Routine CorvalloManager::StartMusic() {
    auto* sounds = SfxManager::Instance();
    if (sounds && needToDisableMusic()) {
        if (SfxManager::MusicEnabled()) sounds->SwitchMusicEnabled();  // off by choice stays off
        // Cleared and saved, so that later launches leave the player's setting alone.
        SetNeedToDisableMusic(false);
    }
    co_await RealSeconds(0.5);
    UpdateMusic();
}

void CorvalloManager::SetMenuMusicVolume(float volume) {
    if (menuMusic) menuMusic->volume = volume;
}

static void SetPlaying(AudioSource* source, bool on) {
    // A source already in the wanted state is left alone, so that repeated updates don't restart
    // it.
    if (!source || source->IsPlaying() == on) return;
    if (on)
        source->Play();
    else
        source->Stop();
}

static AudioSource* SourceOfLevel(std::string_view objectName) {
    const SceneObject* object = FindObject(objectName);
    return object ? object->Get<AudioSource>() : nullptr;
}

void CorvalloManager::UpdateMusic() {
    if (GameManager::inGameplay)
        UpdateRaceMusic();
    else
        UpdateMenuMusic();
}

void CorvalloManager::UpdateRaceMusic() {
    // The flag keeps a later update from starting a second fade beside the first.
    if (menuMusic && menuMusic->IsPlaying() && !isMenuMusicVolumeSet) {
        isMenuMusicVolumeSet = true;
        StartRoutine(FadeMenuMusic());
    }
    if (!levelMusic) levelMusic = SourceOfLevel("LevelMusic");
    if (!levelMusic) return;
    levelMusic->volume = levelMusicVolume;
    SetPlaying(levelMusic, SfxManager::MusicEnabled());
}

void CorvalloManager::UpdateMenuMusic() {
    if (!levelAmbient) {
        levelAmbient = SourceOfLevel("LevelAmbient");
        if (levelAmbient) {
            levelAmbient->volume = 1;
            levelAmbient->loop = true;
            levelAmbient->spatialBlend = 0;
        }
    }
    SetPlaying(levelAmbient, SfxManager::SfxEnabled());
    SetPlaying(menuMusic, SfxManager::MusicEnabled());
}

Routine CorvalloManager::FadeMenuMusic() {
    while (menuMusic && menuMusic->volume > 0) {
        // The volume falls by 0.05 a second in real time: from 0.5 it takes ten seconds.
        menuMusic->volume -= 0.05f * Clock::UnscaledFrameTime();
        co_await NextFrame();
    }
    if (menuMusic) menuMusic->Stop();
}
