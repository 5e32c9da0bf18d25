/*
 * Checks the effect player slot by slot: repeated calls, clips that belong to one edition, and the
 * switch for effects. The tests start sounds, let the clock run, and then read time, volume and
 * playing state from the instance. The coin test counts entries in the log of played sounds
 * instead, because it is the number of rings that matters there.
 */
#include "game/core/audio/SfxManager.h"

#include <gtest/gtest.h>

#include "engine/audio/Audio.h"
#include "engine/storage/SettingsStore.h"
#include "game/core/flow/GameManager.h"
#include "tests/support/Frames.h"

using namespace engine;
using Clip = SfxManager::ClipType;

namespace {

AudioClip* Tone(float seconds) {
    return Make<AudioClip>("Tone", seconds);
}

struct Sounds : testing::Test {
    SfxManager& Manager() {
        auto* manager = SceneObject::Create("Sounds")->Add<SfxManager>();
        // Three slots get a clip and the others stay empty, which the check of an unfilled slot
        // relies on.
        manager->clips.resize(86);
        for (Clip slot : {Clip::buttonDown, Clip::engineLoop, Clip::coin}) manager->clips[int(slot)] = Tone(0.5);
        return *SfxManager::Instance();
    }
};

}  // namespace

TEST_F(Sounds, ARunningLoopIsNotRestartedButASingleSoundIs) {
    SfxManager& sounds = Manager();
    sounds.PlaySound(Clip::engineLoop, 0.5f, 1, 0, 0, true);
    RunFor(0.2);
    // The loop runs on from 0.2 s at volume 0.5, so the 0.9 of this call has no effect either.
    sounds.PlaySound(Clip::engineLoop, 0.9f, 1, 0, 0, true);
    EXPECT_NEAR(sounds.GetSoundTime(Clip::engineLoop), 0.2f, 0.05f);
    EXPECT_EQ(sounds.GetSoundVolume(Clip::engineLoop, -1), 0.5f);
    sounds.PlaySound(Clip::engineLoop);
    EXPECT_EQ(sounds.GetSoundTime(Clip::engineLoop), 0);
    EXPECT_FALSE(sounds.IsPlaying(Clip::flag));  // an empty slot
}

TEST_F(Sounds, AnEditionPlaysItsOwnSoundInASlotThatOthersShareOrDontHave) {
    auto* manager = SceneObject::Create("Sounds")->Add<SfxManager>();
    manager->clips = {Tone(0.5), Tone(0.5)};
    manager->ownClips = {{Clip::flag, Tone(3)}, {Clip::burnout, Tone(3)}};
    for (Clip slot : {Clip::flag, Clip::boostStart, Clip::burnout}) SfxManager::Instance()->PlaySound(slot);
    // After 1 s the shared 0.5 s clips are over while the edition's own 3 s clips still run.
    // boostStart has no clip of its own, so it must be silent by now.
    RunFor(1);
    EXPECT_TRUE(manager->IsPlaying(Clip::flag));
    EXPECT_FALSE(manager->IsPlaying(Clip::boostStart));
    EXPECT_TRUE(manager->IsPlaying(Clip::burnout));
}

TEST_F(Sounds, SwitchedOffLoopsGoOnSilentlyAndComeBackAsLoudAsTheyWere) {
    SfxManager& sounds = Manager();
    GameManager::inGameplay = true;
    sounds.PlaySoundLoop(Clip::engineLoop);
    sounds.SetSoundVolume(Clip::engineLoop, 0.3f);
    // Switching off takes the loop to volume 0 without stopping it, while a single sound begun in
    // that state doesn't play at all. The 0.3 has to survive until the switch back.
    sounds.SwitchSoundEnabled();
    EXPECT_EQ(SettingsStore::GetInt("sfxEnabled", -1), 0);
    EXPECT_EQ(sounds.GetSoundVolume(Clip::engineLoop, -1), 0);
    EXPECT_TRUE(sounds.IsPlaying(Clip::engineLoop));
    sounds.PlaySound(Clip::coin);
    EXPECT_FALSE(sounds.IsPlaying(Clip::coin));
    sounds.SwitchSoundEnabled();
    EXPECT_FLOAT_EQ(sounds.GetSoundVolume(Clip::engineLoop, -1), 0.3f);
}

TEST_F(Sounds, ATossOfCoinsRingsTwoOrThreeTimesAndOnlyOnceUntilStopped) {
    SfxManager& sounds = Manager();
    const size_t before = Audio::Played().size();
    sounds.PlayTossingCoins(0.5f);
    RunFor(1);
    // The first toss has not been stopped, so this call must add no rings; otherwise the total
    // would be four to six.
    sounds.PlayTossingCoins(0.5f);
    RunFor(1);
    const size_t rings = Audio::Played().size() - before;
    EXPECT_GE(rings, 2u);
    EXPECT_LE(rings, 3u);
}
