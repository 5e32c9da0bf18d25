/*
 * Runs a video to its end on simulated real time and counts the end events, first for a described
 * clip that plays once, then for a looping address.
 */
#include "engine/audio/VideoPlayer.h"

#include <gtest/gtest.h>

#include "engine/storage/Resources.h"
#include "tests/support/Frames.h"

using namespace engine;

TEST(VideoPlayer, EndsOnceAndSaysSo) {
    Resources::Provide("Videos/Square.json", R"({ "asset": "VideoClip", "width": 512, "height": 512, "length": 3 })");
    Resources::Provide("Videos/Square.mp4", "");
    auto* player = SceneObject::Create("Video")->Add<VideoPlayer>();
    int ends = 0;
    player->endReached.Subscribe([&](VideoPlayer*) { ++ends; });
    player->SetClip(Resources::Find<VideoClip>("Videos/Square"));
    EXPECT_TRUE(player->IsPlaying());
    EXPECT_EQ(player->Width(), 512);
    Clock::SetTimeScale(0);
    // 2.9 s of 3; the end falls in the next frame, and the 19 after it must not report it again.
    RunFrames(29, 0.1);
    EXPECT_EQ(ends, 0);
    RunFrames(20, 0.1);
    EXPECT_EQ(ends, 1);
    EXPECT_FALSE(player->IsPlaying());

    player->loop = true;
    player->SetUrl("https://videos.example/unknown.mp4");
    EXPECT_EQ(player->Length(), 10);
    // With length 10 the rounds end at 10 and 20 s, which adds two to the first end.
    RunFrames(25, 1);
    EXPECT_EQ(ends, 3);
    EXPECT_TRUE(player->IsPlaying());
}
