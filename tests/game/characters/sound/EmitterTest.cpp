/*
 * Checks when Add3DAudioSource sounds: while the player is inside its volume, with or without
 * fading, or at a given point. PlaceEmitter sets up the emitter at the origin, and a Visitor is
 * moved in and out of the volume to trigger it. The tests then look at the emitter's AudioSource
 * or at the temporary object that carries a sound played at a point.
 */
#include <gtest/gtest.h>

#include "engine/render/effects/ParticleSystem.h"
#include "game/characters/runner_race/ThirdPersonController.h"
#include "game/characters/sound/Add3DAudioSource.h"
#include "tests/support/Boards.h"
#include "tests/support/Bodies.h"

using namespace engine;

namespace {

/// A volume at the origin with a long sound.
template <class Settings>
Add3DAudioSource* PlaceEmitter(Settings settings) {
    SceneObject* object = Thing("Emitter").Box(2, 2, 2).Place();
    return Placed<Add3DAudioSource>(object, [&](Add3DAudioSource& emitter) {
        emitter.soundClip = Make<AudioClip>("Creak", 10.0f);
        emitter.useTriggerZone = true;
        // Comes last so that a test can replace what is set above, as the one with the short Puff
        // does.
        settings(emitter);
    });
}

/// Somebody who can be put into the volume and out of it.
struct Visitor {
    SceneObject* object = Thing("Runner").At(50, 0, 0).Box(1, 1, 1).Kinematic().Place();

    explicit Visitor(bool isPlayer = true) {
        object->tag = "Character";
        auto* runner = object->Add<ThirdPersonController>();
        // The controller is there to tell player and opponent apart. Switched off, it can't move
        // the visitor away from where the test puts it.
        runner->SetEnabled(false);
        runner->opponentAI = !isPlayer;
    }
    void Enter() const { MoveTo(0); }
    void Leave() const { MoveTo(50); }

private:
    void MoveTo(float x) const {
        object->SetPosition({x, 0, 0});
        // The physics needs frames to notice that the visitor has come or gone, so checks may
        // follow Enter and Leave directly.
        RunFrames(2);
    }
};

}  // namespace

TEST(PositionalSound, SoundsForThePlayerInsideOnly) {
    auto* emitter = PlaceEmitter([](Add3DAudioSource& one) {
        one.Host()->SetLocalScale({2, 1, 1});
        one.loopSound = true;
    });
    auto* source = emitter->Get<AudioSource>();
    // The 2 m box scaled by 2 is 4 m wide, and that becomes the minimum distance.
    EXPECT_EQ(source->minDistance, 4);
    EXPECT_EQ(source->maxDistance, 30);

    Visitor opponent(false), player;
    opponent.Enter();
    EXPECT_FALSE(source->IsPlaying());
    player.Enter();
    EXPECT_TRUE(source->IsPlaying());
    // An opponent that leaves must not end the sound while the player is still inside.
    opponent.Leave();
    EXPECT_TRUE(source->IsPlaying());
    player.Leave();
    EXPECT_FALSE(source->IsPlaying());
    player.Enter();
    RunFor(1);
    EXPECT_TRUE(source->IsPlaying());
    // The player vanishes without leaving the volume, and the sound must still end within a few
    // frames.
    player.object->Get<Collider>()->SetEnabled(false);  // as by a respawn
    RunFrames(5);
    EXPECT_FALSE(source->IsPlaying());
}

TEST(PositionalSound, FadesInAndOutOnce) {
    auto* emitter = PlaceEmitter([](Add3DAudioSource& one) {
        one.useFadeInOut = true;
        one.playOnce = true;
        one.defaultVolume = 0.8f;
    });
    auto* source = emitter->Get<AudioSource>();
    Visitor player;
    player.Enter();
    EXPECT_TRUE(source->IsPlaying());
    RunFor(0.5);
    // Half a second into a fade of one second the volume is half of 0.8. The two frames spent in
    // Enter add about 0.03, which the tolerance covers.
    EXPECT_NEAR(source->volume, 0.4f, 0.05f);
    RunFor(0.6);
    EXPECT_EQ(source->volume, 0.8f);
    player.Leave();
    RunFor(0.5);
    EXPECT_NEAR(source->volume, 0.4f, 0.05f);
    RunFor(0.6);
    // The source keeps playing while it fades out and stops only at the end.
    EXPECT_FALSE(source->IsPlaying());
    player.Enter();
    // playOnce holds even after the player has left and come back.
    EXPECT_FALSE(source->IsPlaying());
}

TEST(PositionalSound, SoundsWhereTheCharacterIs) {
    auto* emitter = PlaceEmitter([](Add3DAudioSource& one) {
        SceneObject::Create("Dust", one.Host())->Add<ParticleSystem>();
        one.playAtTriggerPoint = true;
        one.maxDistance = 25;
        one.onPlaySoundInterval = 1;
        one.soundClip = Make<AudioClip>("Puff", 0.2f);
    });
    // Longer than the interval of 1 s, so the first call below can't count as too soon.
    RunFor(1.1);
    auto* dust = emitter->Below<ParticleSystem>();
    EXPECT_FALSE(dust->IsPlaying());
    emitter->PlaySoundAtPosition({3, 0, 0});
    // An ASSERT, because the next lines use the object and could not go on without it.
    ASSERT_TRUE(FindObject("Temp3DSound"));
    EXPECT_EQ(FindObject("Temp3DSound")->Position().x, 3);
    EXPECT_EQ(FindObject("Temp3DSound")->Get<AudioSource>()->maxDistance, 25);
    EXPECT_TRUE(dust->IsPlaying());
    RunFor(0.4);
    // Puff lasts 0.2 s, so after 0.4 s its temporary object must have been removed.
    EXPECT_FALSE(FindObject("Temp3DSound"));

    emitter->PlaySoundAtPosition({5, 0, 0});  // too soon for a sound
    // Only the sound is held back by the interval: the dust still moves to the new place.
    EXPECT_EQ(dust->Position().x, 5);
    EXPECT_FALSE(FindObject("Temp3DSound"));
}
