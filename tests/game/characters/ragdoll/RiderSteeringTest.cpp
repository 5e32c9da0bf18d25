/*
 * Drives a car or a thrown rider at a set speed under a simulated finger and checks where he ends
 * up and how fast he still is. A test starts a run, adds the steering, sets velocities by hand and
 * lets game time pass before it measures. The order matters, as a touch, a draw and a release each
 * change what the next stretch of time does. The last test leaves steering aside and measures at
 * which distance gates call a rider who comes towards them.
 */
#include "game/characters/ragdoll/RiderSteering.h"

#include <gtest/gtest.h>

#include "engine/core/World.h"
#include "game/characters/ragdoll/RagdollController.h"
#include "game/characters/ragdoll/RisesToRider.h"
#include "tests/support/MountedRider.h"
#include "tests/support/Screen.h"
#include "tests/support/StartedRun.h"

using namespace engine;

// The finger rests for 0.1 s first, since a touch that only holds does not steer. What counts is
// the way drawn afterwards, here 540 to the right.
static void DrawToTheRight(Finger& finger) {
    finger.At(540, 900).Down();
    RunFor(0.1);
    finger.MoveTo(1080, 900);
}

TEST(RiderSteering, FollowsAFingerThatIsDrawnAndNotOneThatOnlyHolds) {
    StartedRun run(Edition25);
    auto* steering = SceneObject::Create("Steering")->Add<RiderSteering>();
    const auto place = [&] { return run.body->Position().x; };
    run.body->SetPosition({1, 0, 0});
    run.body->SetVelocity({0, 0, 20});
    Finger finger;
    finger.At(540, 900).Down();
    RunFor(0.5);
    EXPECT_NEAR(place(), 1, 0.01f);
    finger.MoveTo(0, 900);
    RunFor(1);
    // Drawn from 540 to 0, the finger takes the body from x = 1 to the left bound within a second,
    // while the forward speed stays at 20.
    EXPECT_NEAR(place(), -steering->range, 0.2f);
    EXPECT_NEAR(run.body->Velocity().z, 20, 0.5f);
}

TEST(RiderSteering, KeepsTheCarOnItsNarrowRamp) {
    StartedRun run(Edition25);
    auto* steering = SceneObject::Create("Steering")->Add<RiderSteering>();
    // With a rider's controller set on the car, the same kind of full draw has to end at rampRange
    // instead of range.
    run.car->ragdollController = SceneObject::Create("Rider")->Add<RagdollController>();
    run.body->SetVelocity({0, 0, 20});
    Finger finger;
    DrawToTheRight(finger);
    RunFor(1);
    EXPECT_NEAR(run.body->Position().x, steering->rampRange, 0.1f);
}

TEST(RiderSteering, LetsWhoeverIsLetGoFlyStraightOn) {
    StartedRun run(Edition25);
    SceneObject::Create("Steering")->Add<RiderSteering>();
    run.body->SetVelocity({0, 0, 20});
    Finger finger;
    DrawToTheRight(finger);
    RunFor(0.15);
    // Sideways speed must exist before the finger is lifted, or the zero expected at the end would
    // prove nothing.
    ASSERT_GT(run.body->Velocity().x, 5);
    finger.Up();
    RunFor(0.5);
    EXPECT_NEAR(run.body->Velocity().x, 0, 0.1f);
}

TEST(RiderSteering, SoonEndsTheFallOfWhoeverIsNeverTouched) {
    for (const bool isTouched : {false, true}) {
        StartedRun run(Edition25);
        MountedRider mounted(*run.car);
        mounted.rider->EnableRagdoll(true);
        RunFor(0.2);
        auto* steering = SceneObject::Create("Steering")->Add<RiderSteering>();
        steering->idleBrake = 6;
        for (Body* bone : mounted.bones) bone->kinematic = false, bone->SetVelocity({0, 0, 20});
        Finger finger;
        if (isTouched) finger.At(540, 900).Down();
        RunFor(0.2);
        finger.Up();
        RunFor(3.3);
        // The two waits make 3.5 s. Untouched, he drops from 20 to 8, a loss of 12, which a brake
        // of 6 per second takes in 2 s, so about 1.5 s pass before it bites. A touch of 0.2 s is
        // enough to keep him at 20.
        EXPECT_NEAR(mounted.bones[0]->Velocity().z, isTouched ? 20 : 8, 1.5f);
        World::Restart();
    }
}

TEST(RiderSteering, DoesNotHoldBackWhoeverIsThrownOnFromWhereHeLay) {
    StartedRun run(Edition25);
    MountedRider mounted(*run.car);
    mounted.rider->EnableRagdoll(true);
    RunFor(0.2);
    SceneObject::Create("Steering")->Add<RiderSteering>()->creep = 5;
    for (Body* bone : mounted.bones) bone->kinematic = false;
    // A long rest comes before the throw, so time spent lying must not count against the new
    // flight.
    RunFor(2.5);
    for (Body* bone : mounted.bones) bone->SetVelocity({0, 0, 20});
    RunFor(0.25);
    EXPECT_NEAR(mounted.bones[0]->Velocity().z, 20, 0.5f);
}

TEST(RiderSteering, NothingCarriesOnWhoeverHasLostHisRun) {
    for (const bool isLost : {false, true}) {
        StartedRun run(Edition25);
        MountedRider mounted(*run.car);
        mounted.rider->EnableRagdoll(true);
        RunFor(0.2);
        SceneObject::Create("Steering")->Add<RiderSteering>();
        run.car->waitForEndGameplay = isLost;
        for (Body* bone : mounted.bones) bone->kinematic = false, bone->SetVelocity({0, 6, 12});
        RunFor(0.5);
        // The speed set above is the root of 36 + 144, about 13.4. A lost run has to bring it to
        // nothing within half a second.
        EXPECT_NEAR(mounted.bones[0]->Velocity().Length(), isLost ? 0 : 13.4f, 0.5f);
        World::Restart();
    }
}

TEST(RisesToRider, EachGateCallsOnceTheOneBeforeItIsPassed) {
    StartedRun run(Edition25);
    MountedRider mounted(*run.car);
    mounted.rider->EnableRagdoll(true);
    RunFor(0.2);
    for (Body* bone : mounted.bones) bone->kinematic = false, bone->SetVelocity({0, 0, 20});
    std::vector<double> calls;
    const float start = mounted.rider->position().z;
    for (const float way : {30.0f, 40.0f}) {
        auto* gate = SceneObject::Create("Gate")->Add<RisesToRider>();
        gate->Host()->SetPosition({0, 0, start + way});
        // At speed 20, one second of warning is 20 units. The gate at 30 therefore calls at 10.
        // The gate at 40 would call at 20, but has to wait until the first is passed at 30.
        gate->callSeconds = 1;
        gate->OnComingEvent.Subscribe(
            std::function<void()>([&] { calls.push_back(mounted.rider->position().z - start); }));
    }
    RunFor(2.5);
    ASSERT_EQ(calls.size(), 2u);
    EXPECT_NEAR(calls[0], 10, 1);
    EXPECT_NEAR(calls[1], 30, 1);
}
