/*
 * Checks three components that start sounds by themselves or on request, and how they follow
 * delays, fades, hidden objects and the switches for effects and music. The first tests ask the
 * effect player whether its rain slot sounds. The later ones mostly compare the log of played
 * clips, whose one-digit names join into a string that shows both the order and the number of
 * plays.
 */
#include <gmock/gmock.h>

#include "engine/audio/Audio.h"
#include "game/core/audio/AudioClipPlayer.h"
#include "game/core/audio/AudioClipPlayerDunmir.h"
#include "game/core/audio/SfxPlayHandler.h"
#include "game/core/flow/GameManager.h"
#include "tests/support/Frames.h"

using namespace engine;
using Clip = SfxManager::ClipType;

namespace {

SfxManager& SoundsWithRain() {
    auto* manager = SceneObject::Create("Sounds")->Add<SfxManager>();
    manager->clips.resize(int(Clip::rain) + 1);
    // At 30 s the rain outlasts each test here, so it falls silent by being stopped and not by
    // reaching its end.
    manager->clips[int(Clip::rain)] = Make<AudioClip>("Rain", 30.0f);
    return *SfxManager::Instance();
}

std::vector<AudioEntity> Entries(int count) {
    std::vector<AudioEntity> entries(count);
    for (int i = 0; i < count; ++i) entries[i].clip = Make<AudioClip>(std::to_string(i), 0.1f);
    return entries;
}

std::string PlayedNames() {
    std::string names;
    for (const PlayedSound& sound : Audio::Played()) names += sound.clip->name;
    return names;
}

}  // namespace

TEST(SfxPlayHandler, TheDurationCountsFromTheDelayedStart) {
    const SfxManager& sounds = SoundsWithRain();
    auto* player = SceneObject::Create("Player")->Add<SfxPlayHandler>();
    player->clips = {Clip::rain};
    player->useTimeForDelay = true;
    player->delay = 1;
    // Delay and duration add up, so the rain runs from 1 s to 4 s. The checks fall at 0.9 s, when
    // the player already counts as playing, at 3.9 s and at 4.1 s.
    player->playDuration = 3;
    player->InvokePlaySfx();
    RunFor(0.9);
    EXPECT_FALSE(sounds.IsPlaying(Clip::rain));
    EXPECT_TRUE(player->IsPlaying());
    RunFor(3);
    EXPECT_TRUE(sounds.IsPlaying(Clip::rain));
    RunFor(0.2);
    EXPECT_FALSE(sounds.IsPlaying(Clip::rain));
    EXPECT_FALSE(player->IsPlaying());
}

TEST(SfxPlayHandler, ALoopNeverOutlivesItsHiddenObject) {
    const SfxManager& sounds = SoundsWithRain();
    auto* player = SceneObject::Create("Player")->Add<SfxPlayHandler>();
    player->clips = {Clip::rain};
    player->loop = true;
    player->InvokePlaySfx();
    EXPECT_TRUE(sounds.IsPlaying(Clip::rain));
    player->Host()->SetActive(false);
    EXPECT_FALSE(sounds.IsPlaying(Clip::rain));

    player->Host()->SetActive(true);
    player->InvokePlaySfx();
    // Half a second into this fade the volume is near 0.5. Hiding the object at that point must
    // not leave the rain going at the volume the fade had reached.
    player->StopSfx(1, 0, 1);
    RunFor(0.5);
    EXPECT_NEAR(sounds.GetSoundVolume(Clip::rain, -1), 0.5f, 0.05f);
    player->Host()->SetActive(false);  // in the middle of its fade
    RunFor(0.6);
    EXPECT_FALSE(sounds.IsPlaying(Clip::rain));
}

TEST(AudioClipPlayer, PlaysInTurnFromARandomStart) {
    auto* player = SceneObject::Create("Player")->Add<AudioClipPlayer>();
    player->audioClips = Entries(3);
    for (int i = 0; i < 4; ++i) {
        player->PlayRandom();
        RunFor(0.2);
    }
    // Four plays of three clips come back to the first one, which leaves three possible orders,
    // one for each start.
    EXPECT_THAT(PlayedNames(), testing::AnyOf("0120", "1201", "2012"));
}

TEST(AudioClipPlayer, ALoopBeginsAnewWithTheEffectsButNotWithTheMusic) {
    SfxManager& sounds = SoundsWithRain();
    auto* player = SceneObject::Create("Player")->Add<AudioClipPlayer>();
    player->audioClips = Entries(3);
    player->playOnStart = player->loop = true;
    RunFrames(3);
    sounds.SwitchMusicEnabled();
    RunFor(0.5);
    EXPECT_EQ(PlayedNames().size(), 1u);
    sounds.SwitchSoundEnabled();
    // Many times the length of a clip, so a loop that went on with the effects off would add names
    // here.
    RunFor(3);
    EXPECT_EQ(PlayedNames().size(), 1u);
    sounds.SwitchSoundEnabled();
    RunFor(0.5);
    EXPECT_EQ(PlayedNames().size(), 2u);
}

TEST(AudioClipPlayerDunmir, ALoopFallsSilentWithTheEffects) {
    SfxManager& sounds = SoundsWithRain();
    auto* player = SceneObject::Create("Sea")->Add<AudioClipPlayerDunmir>();
    player->audioClipsOnLevelStart = Entries(1);
    RunFrames(10);
    const auto* surf = player->Get<AudioSource>();
    ASSERT_TRUE(surf);
    // The first switch turns the effects off and the second turns them on again; the source must
    // be muted while they are off.
    for (bool isOn : {false, true}) {
        sounds.SwitchSoundEnabled();
        EXPECT_NE(surf->mute, isOn);
    }
}

TEST(AudioClipPlayerDunmir, TwoSoundsAlternateFromRunToRun) {
    for (int run = 0; run < 6; ++run) {
        // Each run has a new player, so whose turn it is must be remembered outside the component.
        auto* player = SceneObject::Create("Level")->Add<AudioClipPlayerDunmir>();
        player->audioClipsOnGameplayStart = Entries(2);
        GameManager::inGameplay = true;
        RunFrames(5);
        GameManager::inGameplay = false;
        Destroy(player->Host());
        RunFrames(2);
    }
    // Both possible orders fit into these seven digits: 010101 from the first place, 101010 from
    // the second. A shorter string would be found as well, hence the check of the length.
    EXPECT_NE(std::string("0101010").find(PlayedNames()), std::string::npos) << PlayedNames();
    EXPECT_EQ(PlayedNames().size(), 6u);
}
