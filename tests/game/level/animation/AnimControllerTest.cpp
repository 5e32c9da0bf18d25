/*
 * Tests a component that starts, slows and stops the clips of a prop: on touch, at start, before
 * the run or as it begins. Prop builds a trigger box with two clips and counts the start and end
 * events, and each test adds its own settings. Touches come from a PlayerCar moved in and out, and
 * the beginning of the run from GameManager::inGameplay.
 */
#include <gtest/gtest.h>

#include "game/characters/ragdoll/RagdollController.h"
#include "game/core/flow/GameManager.h"
#include "game/level/animation/AnimController.h"
#include "tests/support/Boards.h"
#include "tests/support/Edition.h"
#include "tests/support/PlayerCar.h"

using namespace engine;

namespace {

class AnimControllers : public testing::Test {
protected:
    void SetUp() override { PlayEdition(Edition01); }

    /// A prop with clips of 1 s: "Anim" and "Idle".
    template <class Settings>
    AnimController* Prop(Settings settings, WrapMode wrap = WrapMode::Loop) {
        SceneObject* object = Thing("Prop").Box(2, 2, 2).Trigger().Place();
        // The player, its clips and the counters are in place before the settings of the test are
        // applied.
        return Placed<AnimController>(object, [&](AnimController& prop) {
            auto* player = prop.Host()->Add<ClipPlayer>();
            // Otherwise the player could start a clip without the controller.
            player->playOnActivate = false;
            player->clips = {Make<AnimationClip>("Anim", 1.0f, wrap), Make<AnimationClip>("Idle", 1.0f, wrap)};
            prop.OnAnimationStartEvent.Subscribe([this] { ++starts; });
            prop.OnAnimationEndEvent.Subscribe([this] { ++ends; });
            settings(prop);
        });
    }
    static ClipState* Main(const AnimController* prop) { return prop->anim->State("Anim"); }

    // Shared by all props of a test, so two props started together count as 2.
    int starts = 0, ends = 0;
};

TEST_F(AnimControllers, TheVehicleStartsItOnceAndTheNextTouchStopsIt) {
    AnimController* prop = Prop([](AnimController& prop) { prop.playOnTrigger = true; });
    PlayerCar car({0, 0, 10});
    // Two frames at each end let both the entering and the leaving be noticed, so one call is one
    // touch.
    const auto touch = [&car] {
        car.body->SetPosition({});
        RunFrames(2);
        car.body->SetPosition({0, 0, 10});
        RunFrames(2);
    };
    Thing("Stone").Box(1, 1, 1).Dynamic().Weightless();
    RunFrames(2);
    EXPECT_FALSE(prop->anim->IsPlaying());

    SceneObject* rider = SceneObject::Create("Rider");
    rider->SetActive(false);
    car.drive->ragdollController = rider->Add<RagdollController>();
    car.drive->ragdollController->ragdollEnabled = true;
    touch();
    EXPECT_FALSE(prop->anim->IsPlaying()) << "the vehicle has lost its rider";
    car.drive->ragdollController->ragdollEnabled = false;
    touch();
    EXPECT_TRUE(prop->anim->IsPlaying());
    EXPECT_EQ(starts, 1);
    // Touching a playing prop changes nothing until stopOnTrigger is set. Then a touch stops it,
    // and a further one does not start it again.
    touch();
    EXPECT_EQ(starts, 1);
    prop->stopOnTrigger = true;
    touch();
    EXPECT_FALSE(prop->anim->IsPlaying());
    touch();
    EXPECT_EQ(ends, 1);
    EXPECT_EQ(starts, 1) << "for good";
}

TEST_F(AnimControllers, StopsSoftlyAndTakesTheOthersAlong) {
    AnimController* wing = Prop([](AnimController& prop) { prop.playOnStart = prop.setSpeed = true; });
    // Being listed in additionalAnims takes the wing's own playOnStart away. It runs at its
    // owner's speed of 2 and raises its own start event, hence two starts.
    AnimController* prop = Prop([wing](AnimController& prop) {
        prop.playOnStart = prop.setSpeed = true;
        prop.animSpeed = 2;
        prop.additionalAnims = {wing};
        prop.slowDownSpeed = 1;
    });
    EXPECT_FALSE(wing->playOnStart) << "driven by the other";
    RunFrames(1);
    EXPECT_EQ(Main(wing)->speed, 2);
    EXPECT_EQ(starts, 2);

    prop->SlowDownAnim();
    RunFor(2);
    EXPECT_NEAR(Main(prop)->speed, 1, 0.01f);
    EXPECT_EQ(Main(wing)->speed, 2) << "only itself";

    // The speed falls over time: after 0.5 s the clip still plays below 0.5, and by 2.5 s both
    // props have stopped and each has raised its end.
    prop->StopAnimWithCor();
    RunFor(0.5);
    EXPECT_TRUE(prop->anim->IsPlaying());
    EXPECT_LT(Main(prop)->speed, 0.5f);
    RunFor(2);
    EXPECT_FALSE(prop->anim->IsPlaying());
    EXPECT_FALSE(wing->anim->IsPlaying());
    EXPECT_EQ(ends, 2);
}

TEST_F(AnimControllers, RepeatsUntilTheRunBegins) {
    AnimController* prop = Prop(
        [](AnimController& prop) {
            prop.loopBeforeGameplay = prop.setSpeed = prop.setOffsetNormalized = true;
            prop.disableObjectBeforePlay = true;
            prop.animSpeed = 0.5f;
            prop.animOffsetNormalized = {0.5f, 0.9f};
            prop.loopStartDelay = 1;
        },
        WrapMode::Once);
    RunFor(0.9);
    EXPECT_EQ(starts, 0);
    // The prop is hidden during the delay, yet the delay runs on and shows it again at the start.
    EXPECT_FALSE(prop->Host()->IsActive());
    RunFor(0.2);
    EXPECT_EQ(starts, 1);
    EXPECT_TRUE(prop->Host()->IsActive());
    // It started after 1 s at 0.5 of the clip and has run 0.1 s at half speed: 0.5 + 0.1 * 0.5 =
    // 0.55. The other half takes 0.5 / 0.5 = 1 s, so the repeat comes at 2 s, before the check at
    // 2.1 s.
    EXPECT_NEAR(Main(prop)->NormalizedTime(), 0.55f, 0.03f);
    RunFor(1);
    EXPECT_EQ(starts, 2) << "half a clip at half speed";
    GameManager::inGameplay = true;
    RunFor(3);
    EXPECT_EQ(starts, 2);
}

TEST_F(AnimControllers, EndIsToldOnceAClipOfTheRunHasPlayed) {
    AnimController* prop = Prop(
        [](AnimController& prop) {
            prop.playOnGameplayStart = true;
            prop.onGameplayStartAnimName = "Idle";
        },
        WrapMode::Once);
    // A second in which nothing plays must not pass for the end of a clip.
    RunFor(1);
    EXPECT_EQ(ends, 0);
    GameManager::inGameplay = true;
    RunFrames(2);
    EXPECT_TRUE(prop->anim->IsPlaying("Idle"));
    EXPECT_EQ(starts, 1);
    EXPECT_EQ(ends, 0);
    RunFor(1.1);
    EXPECT_EQ(ends, 1);
}

TEST_F(AnimControllers, FirstPoseShowsAndACallBringsTheNextClip) {
    AnimController* prop =
        Prop([](AnimController& prop) { prop.fixFirstFrameBug = prop.playOnStart = true; }, WrapMode::Once);
    RunFrames(1);
    EXPECT_FALSE(prop->anim->IsPlaying());
    // A next clip that does not exist leaves nothing playing, and the call after it still works.
    prop->PlayAnimAndQueueNext("Gone");
    RunFor(1.1);
    EXPECT_FALSE(prop->anim->IsPlaying());
    prop->PlayAnimAndQueueNext("Idle", 0.5f);
    RunFor(1.1);
    // At half speed the clip of 1 s lasts 2 s, so it cannot be over yet.
    EXPECT_TRUE(prop->anim->IsPlaying("Idle"));
    EXPECT_EQ(prop->anim->State("Idle")->speed, 0.5f);
}

}  // namespace
