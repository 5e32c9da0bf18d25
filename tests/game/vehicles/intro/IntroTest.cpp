/*
 * Checks the opening of a run, from the tap to the hit: its events, flying props, slow motion, a
 * driven vehicle, clips and the camera. StartAnimation begins it and IsDuring tells whether it is
 * still going on. The fields under test are set before StartAnimation, and time then passes in
 * steps chosen to fall before or after the expected moments.
 */
#include <gtest/gtest.h>

#include "engine/core/World.h"
#include "game/characters/ragdoll/RagdollController.h"
#include "game/vehicles/intro/AnimationBeginningGame.h"
#include "tests/support/CameraRig.h"
#include "tests/support/RemoteConfig.h"
#include "tests/support/StartedRun.h"

using namespace engine;
using Intro = AnimationBeginningGame;

namespace {

Intro* PlaceIntro() {
    auto* intro = SceneObject::Create("Intro")->Add<Intro>();
    intro->actionTime = 1;
    return intro;
}

/// Notes the order of what happens.
std::shared_ptr<std::string> Listen() {
    // Each call returns a string of its own, so handlers from an earlier pass of a loop write into
    // the older string and don't disturb the new one.
    auto heard = std::make_shared<std::string>();
    Intro::OnAnimationStarting.Subscribe([heard] { *heard += "start "; });
    Intro::OnAnimationEnded.Subscribe([heard] { *heard += "hit "; });
    Intro::OnRigidReleased.Subscribe([heard] { *heard += "props "; });
    return heard;
}

}  // namespace

TEST(Intro, PropsFlyAtTheHitOrAtTheTap) {
    for (const bool atTap : {false, true}) {
        const auto heard = Listen();
        Intro* intro = PlaceIntro();
        // With the flag set the props leave even before the start is announced; without it they
        // wait for the action time and go just ahead of the hit.
        intro->relesedRigidsWillIgnoreActionTime = atTap;
        intro->StartAnimation();
        EXPECT_EQ(*heard, atTap ? "props start " : "start ");
        EXPECT_TRUE(intro->IsDuring());
        RunFor(1.1);
        EXPECT_EQ(*heard, atTap ? "props start hit " : "start props hit ");
        EXPECT_FALSE(intro->IsDuring());
    }
}

TEST(Intro, UpgradesMakePropsFaster) {
    SmallEconomy().Open();
    SmallEconomy::Upgrades().SetEngineUpgradeIndex(4);
    Body* prop = Thing("Prop", SceneObject::Create("Shelf")).Ball(1).Kinematic().Weightless().Place()->Get<Body>();
    Intro* intro = PlaceIntro();
    intro->releaseRigids = {prop};
    // Equal limits leave no room for chance. The upgrade then doubles the speed, (0, 5, 10) to (0,
    // 10, 20), and weightlessness keeps gravity out of the result.
    intro->velocityMin = intro->velocityMax = {0, 5, 10};
    intro->usePowerupsMultiplierFactor = 0.5f;
    intro->ReleaseRigids();
    RunFrames(1);
    EXPECT_EQ(prop->Velocity(), Vector3(0, 10, 20));
    EXPECT_EQ(prop->Host()->Parent(), nullptr);
}

TEST(Intro, SomeEditionsSlowTimeOnlyNowAndThen) {
    // An x marks a slow start. In Edition28 an interval of 2 slows starts 0, 2 and 4, 0 slows the
    // first alone, and -1 slows all five; Edition00 ignores its interval of 2.
    const struct {
        MultiProject::MultiProjectTypeEnum edition;
        const char *interval, *slowStarts;
    } cases[]{{Edition28, "2", "x-x-x"},
              {Edition00, "2", "xxxxx"},
              {Edition28, "0", "x----"},
              {Edition28, "-1", "xxxxx"},
              {Edition36, "3", "x--x-"}};
    for (const auto& [edition, interval, slowStarts] : cases) {
        World::StartAfresh();
        PlayEdition(edition);
        ProvideRemoteValues({{"GAME_SLOWMOTION_INTERVAL", interval}});
        std::string starts;
        for (int i = 0; i < 5; ++i) {
            Intro* intro = PlaceIntro();
            intro->useSlowMotionOnHit = true;
            intro->StartAnimation();
            // 1.2 seconds is past the hit at 1 second; the next 1.2 must bring time back to full
            // speed before another intro starts.
            RunFor(1.2);
            starts += Clock::TimeScale() < 0.06f ? "x" : "-";
            RunFor(1.2);
            EXPECT_FLOAT_EQ(Clock::TimeScale(), 1);
        }
        EXPECT_EQ(starts, slowStarts) << NameOf(edition) << " every " << interval;
    }
}

TEST(Intro, AVehicleIsDrivenAtTheRiderAndRollsOn) {
    Body* vehicle = Thing("Truck").At(0, 0, -50).Box(2, 2, 4).Dynamic(1000).Place()->Get<Body>();
    vehicle->drag = 0;
    auto* intro = vehicle->Host()->Add<Intro>();
    intro->isRigidVehicle = true;
    intro->actionTime = 2;
    intro->velocityMgn = 40;
    RunFor(0.5);
    EXPECT_NEAR(Distance(vehicle->Position(), {0, 0, -50}), 0, 0.01f) << "it waits for the tap";
    intro->StartAnimation();
    RunFor(1);
    // Halfway through its 2 seconds the truck has covered half of the 50 to z = 0.
    EXPECT_NEAR(vehicle->Position().z, -25, 0.6f);
    EXPECT_TRUE(intro->IsDuring());
    RunFor(1.1);
    EXPECT_FALSE(intro->IsDuring());
    EXPECT_NEAR(vehicle->Velocity().z, 40, 0.01f);
}

TEST(Intro, AVehicleWithoutATimeStillArrives) {
    Body* vehicle = Thing("Truck").At(0, 0, -50).Box(2, 2, 4).Dynamic(1000).Weightless().Place()->Get<Body>();
    auto* intro = vehicle->Host()->Add<Intro>();
    intro->isRigidVehicle = true;
    RunFrames(1);
    intro->StartAnimation();
    // With no actionTime set the 50 units take about 2 seconds, which fits the speed of 25 left at
    // the end.
    RunFor(2.1);
    EXPECT_FALSE(intro->IsDuring());
    EXPECT_NEAR(vehicle->Velocity().z, 25, 0.5f);
}

TEST(Intro, AVehicleThatHasRolledPastEndsItInTime) {
    // The truck begins beyond z = 0, so it can't arrive by driving forward; the action time of 1
    // second ends the intro.
    auto* intro = Thing("Truck").At(0, 0, 5).Box(2, 2, 4).Dynamic(1000).Weightless().Place()->Add<Intro>();
    intro->isRigidVehicle = true;
    intro->actionTime = 1;
    RunFor(0.5);
    intro->StartAnimation();
    RunFor(0.9);
    EXPECT_TRUE(intro->IsDuring());
    RunFor(0.2);
    EXPECT_FALSE(intro->IsDuring());
}

TEST(Intro, ClipsPlayOneAfterTheOther) {
    Intro* intro = PlaceIntro();
    auto* player = intro->Host()->Add<ClipPlayer>();
    for (const char* name : {"Swing", "Bow"}) player->Add(Make<AnimationClip>(name, 1.0f));
    intro->animation = player;
    intro->USE_AnimationSeqOnTap = true;
    // Swing waits 0.5 seconds, plays for 1 and is followed by 0.5 of rest, so Bow runs from 2 to 3
    // seconds. Samples at 0.25, 0.75 and so on miss the edges.
    intro->animationsSeqOnTap = {{0.5f, "Swing", 0.5f}, {0, "Bow", 0}};
    intro->StartAnimation();
    RunFor(0.25);
    std::string played;
    for (int i = 0; i < 7; ++i, RunFor(0.5))
        played += player->IsPlaying("Swing") ? "S" : player->IsPlaying("Bow") ? "B" : "-";
    EXPECT_EQ(played, "-SS-BB-");
    EXPECT_TRUE(intro->animationsSeqOnTap.empty());
}

TEST(Intro, TheTapClipKeepsItsPaceAndItsLooksGoWithIt) {
    Clock::SetTimeScale(0.5f);
    Intro* intro = PlaceIntro();
    auto* player = intro->Host()->Add<ClipPlayer>();
    player->Add(Make<AnimationClip>("Kick", 2.0f));
    auto* boot = SceneObject::Create("Boot")->Add<Renderer>();
    intro->animation = player;
    intro->animationIgnoreTimeScale = true;
    intro->rendererToEnable = {boot};
    intro->disableRendersToEnableAfterAnimationEnd = true;
    intro->StartAnimation();
    // At half time scale a speed of 2 makes the 2-second clip last 1 second of game time, which is
    // 2 seconds of RunFor.
    EXPECT_FLOAT_EQ(player->State("Kick")->speed, 2);
    RunFor(1.9);
    EXPECT_TRUE(boot->IsEnabled());
    RunFor(0.2);
    EXPECT_FALSE(boot->IsEnabled()) << "one second of game time later";
}

TEST(Intro, TheCameraGoesOverToTheRider) {
    StartedRun run;
    auto* rider = SceneObject::Create("Rider")->Add<RagdollController>();
    rider->ragdollMainRigid = Thing("Pelvis").Ball(1).Dynamic().Place()->Get<Body>();
    run.car->ragdollController = rider;
    const CameraMove* camera = PlaceCamera(run.body);
    Intro* intro = PlaceIntro();
    intro->startCameraTarget = SceneObject::Create("Stage");
    // The camera starts on the stage and goes over to the rider's main body half a second after
    // the tap.
    intro->startCameraTargetDelay = 0.5f;
    RunFrames(1);
    EXPECT_EQ(camera->target, intro->startCameraTarget);
    intro->StartAnimation();
    RunFor(0.6);
    EXPECT_EQ(camera->target, rider->ragdollMainRigid->Host());
}
