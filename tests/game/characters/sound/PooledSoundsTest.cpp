/*
 * Checks how a pool of audio sources grows, hides and reuses them, and which clip a footstep picks
 * from the ground below. The helpers look at the scene from outside: one collects the visible
 * sources that play, the other counts those below the pool, hidden ones included. Footsteps are
 * heard through the same view, so their test places a pool first and lets each clip end before the
 * next case.
 */
#include <gtest/gtest.h>

#include "engine/physics/CharacterController.h"
#include "engine/scene/Scenes.h"
#include "game/characters/sound/AudioSourcePool.h"
#include "game/characters/sound/FootstepAudioManager.h"
#include "game/core/audio/SfxManager.h"
#include "tests/support/Boards.h"
#include "tests/support/Bodies.h"
#include "tests/support/MainScene.h"

using namespace engine;

namespace {

AudioSourcePool* PlacePool() {
    return SceneObject::Create("Sounds")->Add<AudioSourcePool>();
}

/// The sources that play now.
std::vector<AudioSource*> Playing() {
    std::vector<AudioSource*> playing = FindAll<AudioSource>();
    std::erase_if(playing, [](const AudioSource* source) { return !source->IsPlaying(); });
    return playing;
}

size_t SourceCount(const AudioSourcePool& pool) {
    return pool.AllBelow<AudioSource>(Inactive::Include).size() - 1;  // without the template
}

}  // namespace

TEST(PooledSounds, GrowWithWhatPlaysAtOnce) {
    auto* pool = PlacePool();
    auto* clip = Make<AudioClip>("Jump", 0.5f);
    SfxManager::SetSfxEnabled(false);
    pool->PlayClip(clip, {}, 1, 1);
    EXPECT_TRUE(Playing().empty());
    SfxManager::SetSfxEnabled(true);

    // The ten calls come without a frame between them, so no source is free for reuse and each
    // call needs its own.
    for (int i = 0; i < 10; ++i) pool->PlayClip(clip, {0, 0, 5}, 1, 1);
    EXPECT_EQ(SourceCount(*pool), 10);
    pool->PlayClip2D(clip, 0.3f, 1.1f);
    EXPECT_EQ(SourceCount(*pool), 11);
    ASSERT_EQ(Playing().size(), 11);
    EXPECT_EQ(Playing().front()->Host()->Position().z, 5);
    EXPECT_EQ(Playing().front()->spatialBlend, 1);
    EXPECT_EQ(Playing().back()->spatialBlend, 0);
    EXPECT_EQ(Playing().back()->volume, 0.3f);

    // Runs past the end of the 0.5 s clip. The next sound must then take a hidden source, which
    // keeps the count at 11.
    RunFor(0.6);
    EXPECT_TRUE(Playing().empty());
    EXPECT_TRUE(FindAll<AudioSource>().empty());  // all are hidden again
    pool->PlayClip(clip, {}, 1, 1);
    EXPECT_EQ(SourceCount(*pool), 11);
}

TEST(PooledSounds, OutliveTheirScene) {
    auto* pool = PlacePool();
    // The next scene brings a pool of its own. The first one must stay the instance, and the
    // newcomer must be gone after a few frames.
    MainScene::ProvideScene("Next", R"({"name": "Sounds", "components": [{"type": "AudioSourcePool"}]})");
    Scenes::Load("Next");
    RunFrames(3);
    EXPECT_EQ(AudioSourcePool::Instance(), pool);
    EXPECT_EQ(FindAll<AudioSourcePool>().size(), 1);
    auto* clip = Make<AudioClip>("Jump", 0.5f);
    for (int i = 0; i < 11; ++i) pool->PlayClip(clip, {}, 1, 1);
    EXPECT_EQ(Playing().size(), 11);
}

TEST(Footsteps, SoundLikeTheGround) {
    PlacePool();
    auto* feet = SceneObject::Create("Feet")->Add<FootstepAudioManager>();
    feet->GroundLayers = Layers::Mask({"Ground"});
    feet->SurfaceAudioClips = {
        {"Grass", {Make<AudioClip>("OnGrass", 0.1f)}}, {"Mud", {}}, {"Default", {Make<AudioClip>("OnDefault", 0.1f)}}};
    // The box is 1 high with its centre at -0.5, so its top lies at 0 and the height in a case is
    // the distance to the ground.
    SceneObject* ground = Thing("Ground").At(0, -0.5f, 0).Box(9, 1, 9).Layer(Layers::Number("Ground")).Place();
    struct Case {
        const char* tag;
        float height;
        const char* heard;
    };
    // The reach downwards ends between 0.35 and 0.45: beyond it the default clip plays although
    // the tag is Grass. On the ground itself, a tag with an empty list or without an entry stays
    // silent.
    for (const Case& expected : {Case{"Grass", 0.35f, "OnGrass"}, Case{"Grass", 0.45f, "OnDefault"}, Case{"Mud", 0, ""},
                                 Case{"Stone", 0, ""}}) {
        ground->tag = expected.tag;
        feet->PlayFootstepFromPosition({0, expected.height, 0});
        EXPECT_EQ(Playing().empty() ? "" : Playing().front()->Clip()->name, expected.heard);
        RunFor(0.2);
    }
}
