/*
 * Plays clips of known length on one source, advances simulated frames and compares positions and
 * the list of started sounds with the time that passed. The fixture gives the tests a song of 4 s
 * and a beep of 1 s, so the expected ends and loops can be worked out by hand.
 */
#include "engine/audio/AudioSource.h"

#include <gtest/gtest.h>

#include "engine/audio/Audio.h"
#include "tests/support/Frames.h"

using namespace engine;

namespace {

struct AudioSourceTest : testing::Test {
    AudioClip* song = Make<AudioClip>("Song", 4.0f);
    AudioClip* beep = Make<AudioClip>("Beep", 1.0f);
    AudioSource* source = SceneObject::Create("Radio")->Add<AudioSource>();

    // The clip comes after the source was added, so activation found nothing to play and the tests
    // start in silence.
    AudioSourceTest() { source->SetClip(song); }
};

}  // namespace

TEST_F(AudioSourceTest, StartsWhereThePositionWasWritten) {
    source->SetPosition(2);
    source->Play();
    RunFrames(5, 0.1);
    EXPECT_NEAR(source->Position(), 2.5f, 1e-4f);
    // The written position was used up by the first Play, so this one starts over at 0.
    source->Play();
    EXPECT_EQ(source->Position(), 0);
    source->SetPosition(3);
    RunFrames(1, 0.1);
    // A frame has moved the sound on from 3, yet Play returns to the position written last.
    source->Play();
    EXPECT_EQ(source->Position(), 3);
    source->Play();
    RunFrames(5, 0.1);
    source->Pause();
    EXPECT_FALSE(source->IsPlaying());
    RunFrames(5, 0.1);
    // After a pause Play goes on at 0.5; after the Stop below it begins at 0.
    source->Play();
    EXPECT_NEAR(source->Position(), 0.5f, 1e-4f);
    EXPECT_TRUE(source->IsPlaying());
    source->Stop();
    source->Play();
    EXPECT_EQ(source->Position(), 0);
}

TEST_F(AudioSourceTest, RunsInRealTimeByItsPitch) {
    Clock::SetTimeScale(0);
    source->SetClip(beep);
    source->pitch = 2;
    source->Play();
    // At pitch 2 the beep of 1 s lasts 0.5 s: four frames reach 0.8 and the fifth reaches the end.
    RunFrames(4, 0.1);
    EXPECT_TRUE(source->IsPlaying());
    RunFrames(1, 0.1);
    EXPECT_FALSE(source->IsPlaying());
    EXPECT_EQ(source->Position(), 0);

    source->pitch = -1;
    source->Play();
    RunFrames(100, 1);
    EXPECT_TRUE(source->IsPlaying()) << "silent, but playing";
}

TEST_F(AudioSourceTest, ALoopFallsBackAndAnAbsentPlayerHoldsIt) {
    source->loop = true;
    source->Play();
    // 4.5 s pass in a song of 4 s, which leaves 0.5 s of the second round.
    RunFrames(9, 0.5);
    EXPECT_NEAR(source->Position(), 0.5f, 1e-4f);
    Loop::SetAway(true);
    RunFrames(5, 0.5);
    Loop::SetAway(false);
    EXPECT_NEAR(source->Position(), 0.5f, 1e-4f);
}

TEST_F(AudioSourceTest, ADelayedStartCountsAsPlaying) {
    source->PlayDelayed(1);
    EXPECT_TRUE(source->IsPlaying());
    EXPECT_TRUE(Audio::Played().empty());
    // The delay ends within the fourth frame, so the start is noted at 4 * 0.3 = 1.2. The position
    // still counts from the due time: 1.5 - 1 = 0.5.
    RunFrames(5, 0.3);
    EXPECT_NEAR(source->Position(), 0.5f, 1e-4f);
    ASSERT_EQ(Audio::Played().size(), 1u);
    EXPECT_NEAR(Audio::Played()[0].realTime, 1.2, 1e-6);
}

TEST_F(AudioSourceTest, SingleSoundsOverlapAndEndWithTheSource) {
    source->volume = 0.5f;
    source->PlayOnce(beep, 0.5f);
    source->PlayOnce(song);
    ASSERT_EQ(Audio::Played().size(), 2u);
    EXPECT_EQ(Audio::Played()[0].clip, beep);
    // The volume of the source times that of the call: 0.5 * 0.5.
    EXPECT_FLOAT_EQ(Audio::Played()[0].volume, 0.25f);
    EXPECT_EQ(source->Sounds().size(), 2u);
    // One second ends the beep, while the song of 4 s still sounds.
    RunFrames(10, 0.1);
    EXPECT_EQ(source->Sounds().size(), 1u);

    source->SetEnabled(false);
    EXPECT_FALSE(source->IsPlaying());
    source->Play();
    source->PlayOnce(beep);
    EXPECT_FALSE(source->IsPlaying()) << "switched off";
    source->SetEnabled(true);
    EXPECT_TRUE(source->IsPlaying()) << "it has a clip now and plays on activation";
}
