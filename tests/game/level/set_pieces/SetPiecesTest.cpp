/*
 * Tries out single set pieces: obstacles, an explosion, a rocket, a growing field and a hostage.
 * Each test makes its own small scene, starts the piece in the way it expects, by time, the run,
 * contact or a direct call, and steps the clock past its end. Most checks come in pairs, one
 * shortly before a change and one after it, which pins down the timing.
 */
#include <gtest/gtest.h>

#include "game/core/flow/GameManager.h"
#include "game/level/set_pieces/Explosion.h"
#include "game/level/set_pieces/FinishGreenFieldAnimation.h"
#include "game/level/set_pieces/HostageObject.h"
#include "game/level/set_pieces/Obstacle.h"
#include "game/level/set_pieces/ObstacleAnimation.h"
#include "game/level/set_pieces/Rocket.h"
#include "tests/support/Edition.h"
#include "tests/support/Frames.h"
#include "tests/support/PlayerCar.h"

using namespace engine;

TEST(Obstacle, SwingsThroughItsAngle) {
    auto* obstacle = SceneObject::Create("Hammer")->Add<Obstacle>();
    obstacle->moveType = Obstacle::MoveType::swing;
    obstacle->swingAngle = 30;
    float least = 0, most = 0;
    // 500 frames are 10 s, time enough to reach both ends. The extremes are gathered over all
    // frames because the moment of the turn isn't known.
    for (int i = 0; i < 500; ++i) {
        RunFrames(1);
        const float angle = AngleDifference(0, obstacle->Host()->Angles().z);
        least = std::min(least, angle);
        most = std::max(most, angle);
    }
    EXPECT_NEAR(least, -30, 1);
    EXPECT_NEAR(most, 30, 1);
}

TEST(Obstacle, SpinsFromTheRunOnInRealTime) {
    auto* game = SceneObject::Create("Game")->Add<GameManager>();
    // The manager is switched off, so the start comes only from the event raised below.
    game->SetEnabled(false);
    auto* obstacle = SceneObject::Create("Fan")->Add<Obstacle>();
    obstacle->moveType = Obstacle::MoveType::rotate;
    obstacle->moveSpeed = {0, 30, 0};
    obstacle->startOnGameplayStart = true;
    RunFor(1);
    EXPECT_EQ(obstacle->Rotation(), Quaternion::Identity);
    game->OnGameplayStart.Raise();
    // With the game clock stopped, only real time can still turn the fan by 30 degrees in a
    // second.
    Clock::SetTimeScale(0);
    RunFor(1);
    EXPECT_NEAR(obstacle->Host()->Angles().y, 30, 1);
}

TEST(Obstacle, ClipPlaysOnceForWhoComesIn) {
    auto* clip = Make<AnimationClip>();
    clip->name = "Anim";
    clip->length = 4;
    ObstacleAnimation* gate;
    ClipPlayer* clips;
    Thing("Gate").Box(2, 2, 2).Trigger().With(clips).With(gate);
    clips->playOnActivate = false;
    clips->clips = {clip};
    // With this value the 4 s clip is over about 2 s after the ball comes in: still playing at 1.9
    // s, finished at 2.1 s.
    gate->animSpeed = 0.5f;
    RunFor(0.1);
    EXPECT_FALSE(clips->IsPlaying());
    Thing("Ball").Ball(0.5f).Dynamic().Weightless();
    RunFor(0.1);
    EXPECT_TRUE(clips->IsPlaying());
    EXPECT_FALSE(gate->Get<Collider>()->IsEnabled());
    RunFor(1.8);
    EXPECT_TRUE(clips->IsPlaying());
    RunFor(0.2);
    EXPECT_FALSE(clips->IsPlaying());
    // The clip is used up, so even a direct call doesn't start it again.
    gate->PlayAnim();
    EXPECT_FALSE(clips->IsPlaying());
}

TEST(Explosion, OnlyTheVehicleSetsItOffAndItPushesForASecond) {
    PlayEdition(Edition01);
    Explosion* charge;
    Thing("Charge").Box(2, 2, 2).Trigger().With(charge);
    charge->enableOnExplosion = {SceneObject::Create("Crater")};
    charge->disableOnExplosion = {SceneObject::Create("Barrels")};
    charge->enableOnExplosion[0]->SetActive(false);
    Body* crate = Thing("Crate").At(3, 0, 0).Ball(0.5f).Dynamic().Weightless().Place()->Get<Body>();
    // The stone lies right inside the charge and must not set it off.
    Thing("Stone").Ball(0.5f).Dynamic().Weightless();
    RunFor(0.1);
    EXPECT_FALSE(charge->explode);

    const PlayerCar car;
    RunFrames(3);
    EXPECT_TRUE(charge->explode);
    EXPECT_TRUE(charge->enableOnExplosion[0]->IsActive());
    EXPECT_FALSE(charge->disableOnExplosion[0]->IsActive());
    RunFor(1.1);
    const float speed = crate->Velocity().y;
    EXPECT_GT(speed, 1);
    // Brought back to its old place, so that a crate which has merely flown out of reach can't
    // hide a push that goes on.
    crate->SetPosition({3, 0, 0});
    RunFor(0.2);
    EXPECT_LE(crate->Velocity().y, speed);
}

TEST(SetPieces, RocketLeavesItsWreck) {
    Ground();
    Rocket* rocket;
    SceneObject* object = Thing("Rocket").At(2, 1, 0).Ball(0.5f).Dynamic().With(rocket).Place();
    // The wreck begins as a child of the rocket. It can be active after the rocket is switched off
    // only if it has been taken out from under it, and it keeps its place in the world.
    SceneObject* wreck = rocket->objectToShow = SceneObject::Create("Wreck", object);
    wreck->SetActive(false);
    RunFor(1);
    EXPECT_FALSE(object->IsActive());
    EXPECT_TRUE(wreck->IsActive());
    EXPECT_NEAR(wreck->Position().x, 2, 0.01f);
}

TEST(SetPieces, FieldGrowsWhenAsked) {
    auto* field = SceneObject::Create("Field")->Add<FinishGreenFieldAnimation>();
    SceneObject* tree = SceneObject::Create("Tree");
    field->transToScale = {tree};
    field->scale0 = {{0, 0, 0}};
    field->scale1 = {{2, 3, 2}};
    field->objectToDisableOnAnimEnd = SceneObject::Create("Seeds");
    RunFor(0.2);
    // The second round shows that a finished animation can be started again: the tree is back
    // below its full height after 5 frames, although the first round left it at 3.
    for (int round = 0; round < 2; ++round) {
        field->StartAnimation();
        RunFrames(5);
        EXPECT_TRUE(field->IsEnabled());
        EXPECT_LT(tree->LocalScale().y, 3);
        RunFor(0.5);
        EXPECT_FALSE(field->IsEnabled());
        EXPECT_EQ(tree->LocalScale(), Vector3(2, 3, 2));
        EXPECT_FALSE(field->objectToDisableOnAnimEnd->IsActive());
    }
}

TEST(SetPieces, HostageGlidesAwayWithTheRun) {
    SceneObject* cage = SceneObject::Create("Cage");
    cage->SetPosition({0, 5, 0});
    auto* hostage = SceneObject::Create("Hostage", cage)->Add<HostageObject>();
    // This is an offset from where the hostage is, so from (0, 5, 0) the goal is (0, 0, 10).
    hostage->targetDeltaPosition = {0, -5, 10};
    hostage->targetRotation = {0, 90, 0};
    RunFor(0.5);
    EXPECT_EQ(hostage->Host()->Parent(), cage);
    // The static flag alone sets it off; no manager exists here. Half the way is done after 0.5 s,
    // so the glide takes about a second.
    GameManager::inGameplay = true;
    RunFor(0.5);
    EXPECT_EQ(hostage->Host()->Parent(), nullptr);
    EXPECT_NEAR(hostage->Position().z, 5, 0.5f);
    RunFor(1);
    EXPECT_EQ(hostage->Position(), Vector3(0, 0, 10));
    EXPECT_NEAR(hostage->Host()->Angles().y, 90, 0.01f);
}
