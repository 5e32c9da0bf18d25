/*
 * Tests a rider in flight, on the run-up, at rest on the car and in first-person view. FlyingRider
 * takes him off the car, sets him free and waits out the start; its two forces have opposite
 * signs, so that Force shows whether he is lifted or falling. Some tests drive him with a finger,
 * others call his methods directly and read the result at once.
 */
#include <gtest/gtest.h>

#include "engine/core/Clock.h"
#include "engine/core/World.h"
#include "engine/physics/ConstantForce.h"
#include "game/core/flow/GameManager.h"
#include "tests/support/CameraRig.h"
#include "tests/support/MountedRider.h"
#include "tests/support/Screen.h"

using namespace engine;

namespace {

const std::vector<std::string> FlightClips{"ArmsIn", "ArmsOut", "FlyingLoop", "FallingLoop"};

/// A rider that flies by itself, after the delays of the start.
struct FlyingRider : MountedRider {
    explicit FlyingRider(MultiProject::MultiProjectTypeEnum edition,
                         const std::function<void(RagdollController&)>& settings = {})
        : MountedRider(edition, FlightClips, settings) {
        rider->Host()->SetParent(nullptr);
        body->kinematic = false;
        body->drag = body->angularDrag = 0;
        rider->flyingConstantForce = {0, 10, 0};
        rider->fallingConstantForce = {0, -10, 0};
        GameManager::inGameplay = true;
        RunFor(2.1);
    }
    Vector3 Force() const { return rider->Get<ConstantForce>()->force; }
};

}  // namespace

TEST(Flight, HoldingLiftsAndDraggingRolls) {
    FlyingRider flying(Edition04);
    RunFor(3);
    EXPECT_NEAR(flying.rider->Rotation().Angles().x, 60, 1) << "falls head first";
    Finger finger;
    finger.At(500, 300).Down();
    EXPECT_EQ(flying.Force(), Vector3(0, 10, 0));
    EXPECT_FALSE(flying.rider->anim->IsPlaying("ArmsOut")) << "the first time";
    finger.MoveTo(1000, 300);
    // The delta counts from where the finger went down: 1000 - 500.
    EXPECT_EQ(flying.rider->currentMouseDelta, 500);
    RunFor(3);
    EXPECT_NEAR(flying.rider->Rotation().Angles().z, 90, 1);
    flying.rider->rollsWithFinger = true;
    // The other direction takes him from 90 to -90, which reads as 270. That is twice the angle of
    // the first roll, hence twice the time.
    RunFor(6);
    EXPECT_NEAR(flying.rider->Rotation().Angles().z, 270, 1) << "to the right, like the finger";
    finger.Up();
    EXPECT_EQ(flying.Force(), Vector3(0, -10, 0));
    EXPECT_TRUE(flying.rider->anim->IsPlaying("ArmsIn"));
    finger.Down();
    EXPECT_TRUE(flying.rider->anim->IsPlaying("ArmsOut"));
}

TEST(Flight, ARiderIsNarrowerWhileHeFalls) {
    FlyingRider flying(Edition06);
    Finger finger;
    finger.At(500, 300).Down();
    EXPECT_EQ(flying.rider->Get<BoxCollider>()->size, Vector3(0.6f, 1.6f, 0.6f));
    finger.Up();
    // Only the width shrinks, to 0.42; height and depth stay.
    EXPECT_EQ(flying.rider->Get<BoxCollider>()->size, Vector3(0.6f * 0.7f, 1.6f, 0.6f));
}

TEST(Flight, HardModePushesARolledRiderSideways) {
    FlyingRider flying(Edition04);
    flying.rider->hardMode = true;
    flying.rider->SetRotation(Quaternion::Euler(0, 0, 60));  // z = 0.5
    flying.rider->SetConstantForce({0, 1, 0});
    // The sine is taken of the quaternion's z, 0.5, and not of the 60 degrees: 666 * 0.479 is
    // about 319, towards negative x.
    EXPECT_NEAR(flying.Force().x, -666 * std::sin(0.5f), 0.01f);
    EXPECT_EQ(flying.Force().y, 1);
    RunFor(4);
    EXPECT_NEAR(flying.Force().x, 0, 1) << "falls upright";
}

TEST(Flight, IsPushedUpOnlyToItsLimitOfSpeed) {
    FlyingRider flying(Edition11);
    flying.rider->flyingConstantForce = {0, 10, 7};
    flying.body->SetVelocity({0, 1, 0});
    flying.rider->CheckUpVelocity();
    // At 1 m/s upwards he is over the limit of this edition, so y changes to the falling force
    // while z keeps its 7. At -1 he is lifted again.
    EXPECT_EQ(flying.Force(), Vector3(0, -10, 7));
    flying.body->SetVelocity({0, -1, 0});
    flying.rider->CheckUpVelocity();
    EXPECT_EQ(flying.Force(), Vector3(0, 10, 7));
}

TEST(Flight, HasATopSpeedInSomeEditions) {
    for (const auto& [edition, speed] : {std::pair(Edition20, 55), {Edition40, 55}, {Edition17, 55}, {Edition04, 80}}) {
        MountedRider mounted(edition);
        mounted.body->kinematic = false;
        // Flying backwards shows that the limit applies to the amount of speed and keeps its
        // direction. Edition04 keeps the full 80.
        mounted.body->SetVelocity({0, 0, -80});
        RunFrames(1);
        EXPECT_NEAR(mounted.body->Velocity().z, -speed, 0.01f) << int(edition);
        // Each case starts in a fresh world, or the riders would gather in one scene.
        World::Restart();
    }
}

TEST(RunUp, GoesOnWhileThePlayerHolds) {
    MountedRider mounted(Edition17, {"Running", "Idle"}, [](RagdollController& rider) { rider.isRunningStage = true; });
    mounted.rider->Host()->SetParent(nullptr);
    GameManager::inGameplay = true;
    RunFor(0.5);
    // Without a finger he must not move at all, hence the exact 0.
    EXPECT_EQ(mounted.rider->Position().z, 0);
    Finger finger;
    finger.At(10, 10).Down();
    RunFor(1);
    EXPECT_TRUE(mounted.rider->isRunning);
    EXPECT_TRUE(mounted.rider->anim->IsPlaying("Running"));
    EXPECT_GT(mounted.rider->Position().z, 10);
    EXPECT_GT(mounted.rider->velocity().z, 10);
    mounted.rider->RunningStartEnd();
    EXPECT_FALSE(mounted.rider->isRunningStage);
    EXPECT_FALSE(mounted.body->kinematic);
}

TEST(Idle, WavesToThePlayerNowAndThen) {
    MountedRider mounted(Edition01, {"Idle", "KiwaDoGracza"});
    int waves = 0;
    bool isWaving = false;
    for (int frame = 0; frame < 1000; ++frame) {
        RunFrames(1);
        const bool now = mounted.rider->anim->IsPlaying("KiwaDoGracza");
        // Counts a wave only in the frame in which its clip begins, not in every frame it lasts.
        waves += now && !isWaving;
        isWaving = now;
    }
    // 1000 frames are about 20 s; the wide range leaves room for pauses of different lengths.
    EXPECT_GE(waves, 2);
    EXPECT_LE(waves, 6);
}

class FirstPersonView : public testing::Test {
protected:
    void SetUp() override {
        PlayEdition(Edition04);
        gameplay = PlaceCamera(nullptr)->cam;
        gameplay->fieldOfView = 80;
    }
    MountedRider Mount() {
        return MountedRider(Edition04, FlightClips, [&](RagdollController& rider) {
            rider.cameraFPV = own = SceneObject::Create("Eyes", rider.Host())->Add<Camera>();
            own->fieldOfView = 40;
        });
    }
    bool IsOwnOn() const { return own->Host()->IsActive(); }

    Camera* gameplay = nullptr;
    Camera* own = nullptr;
};

TEST_F(FirstPersonView, MovesFromTheGameplayCameraIntoTheHeadAndBack) {
    const MountedRider mounted = Mount();
    EXPECT_FALSE(IsOwnOn());
    mounted.rider->EnableCameraFPV();
    RunFor(0.3);
    EXPECT_TRUE(IsOwnOn());
    EXPECT_FALSE(gameplay->IsEnabled());
    // The view starts near the 80 of the gameplay camera and narrows to its own 40 while it moves
    // into the head.
    EXPECT_GT(own->fieldOfView, 75);
    RunFor(0.8);
    EXPECT_EQ(own->Host()->LocalPosition(), Vector3::Zero);
    EXPECT_EQ(own->fieldOfView, 40);
    mounted.rider->EnableRagdoll(true);
    EXPECT_FALSE(IsOwnOn());
    EXPECT_TRUE(gameplay->IsEnabled());
}

TEST_F(FirstPersonView, NeverOpensOnceTheRiderHasLeft) {
    const MountedRider mounted = Mount();
    mounted.rider->EnableCameraFPV();
    RunFor(0.1);
    // He leaves 0.1 s after the request. Neither that one nor the one after it may leave the view
    // open a second later.
    mounted.rider->EnableRagdoll(true);
    mounted.rider->EnableCameraFPV();
    RunFor(1);
    EXPECT_FALSE(IsOwnOn());
    EXPECT_TRUE(gameplay->IsEnabled());
}

TEST(Rig, IsSquashedByTheCameraWithinLimits) {
    const MountedRider mounted(Edition04);
    // The height is held between 0.75 and 1: 0.5 and 2 are cut to these ends and 0.9 passes
    // through. Width and depth stay at 1.
    for (const auto& [scale, height] : {std::pair(0.5f, 0.75f), {2.0f, 1.0f}, {0.9f, 0.9f}}) {
        mounted.rider->SetAnimTransScale(scale);
        EXPECT_EQ(mounted.rig->LocalScale(), Vector3(1, height, 1));
    }
}
