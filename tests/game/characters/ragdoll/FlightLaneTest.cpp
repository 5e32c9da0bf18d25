/*
 * Flies a rider above a lane and measures his velocity and position to see how the lane steers,
 * holds back and slows him, and how the ground throws him on. Flight supplies the run, the rider
 * and the lane, with the body set free and without drag, so that drag can't blur the speeds
 * compared.
 */
#include "game/characters/ragdoll/FlightLane.h"

#include <gtest/gtest.h>

#include "game/characters/ragdoll/GroundSkips.h"
#include "game/characters/ragdoll/RagdollController.h"
#include "tests/support/MountedRider.h"
#include "tests/support/Screen.h"
#include "tests/support/StartedRun.h"

using namespace engine;

namespace {
/// A flier on his way above a lane, with nothing that slows him down.
struct Flight {
    // The rider is mounted on the car of the run, so the run has to be created first.
    StartedRun run{Edition04};
    const MountedRider mounted{*run.car};
    FlightLane* lane = SceneObject::Create("Lane")->Add<FlightLane>();

    Flight() {
        mounted.body->kinematic = false;
        mounted.body->drag = 0;
    }
};
}  // namespace

TEST(FlightLane, BringsBackWhoLeavesItAndNobodyElse) {
    StartedRun run(Edition11);
    const MountedRider mounted(*run.car);
    auto* lane = SceneObject::Create("Street")->Add<FlightLane>();
    // No finger is used here, so the slowing of an idle flier has to be kept away for the whole
    // flight.
    lane->limpAfter = 60;
    Body& flier = *mounted.body;
    flier.kinematic = false;
    flier.drag = 0;
    for (const float side : {-1.0f, 1.0f}) {
        flier.SetPosition({0, 20, 0});
        flier.SetVelocity({side * 12, 0, 20});
        RunFor(0.5);
        // After 0.5 s he is 6 m aside and still untouched. Without the lane he would be 42 m out
        // after 3.5 s.
        EXPECT_NEAR(flier.Velocity().x, side * 12, 0.1f);
        RunFor(3);
        EXPECT_LT(side * flier.Position().x, lane->halfWidth + 1.5f);
        EXPECT_NEAR(flier.Velocity().z, 20, 0.5f);
    }
}

TEST(FlightLane, NobodyPassesTheGoal) {
    Flight flight;
    flight.lane->halfWidth = 16;
    SceneObject* goal = SceneObject::Create("Goal");
    goal->SetPosition({0, 0, 150});
    flight.lane->goal = goal;
    Body& flier = *flight.mounted.body;
    // Within the half width of 16, so only the pull towards the goal can bring him in. At 30 m/s
    // he covers the 150 m in the 5 s.
    flier.SetPosition({15, 20, 0});
    flier.SetVelocity({0, 0, 30});
    RunFor(5);
    EXPECT_NEAR(flier.Position().x, 0, flight.lane->goalHalfWidth + 2);
}

TEST(FlightLane, TheFlierFollowsTheFingerAtOnceAndFallsStraightDown) {
    Flight flight;
    Body& flier = *flight.mounted.body;
    flier.SetPosition({0, 20, 0});
    Finger finger;
    finger.At(500, 300).Down().MoveTo(1000, 300);
    RunFor(0.4);
    EXPECT_NEAR(flier.Velocity().x, flight.lane->steering, 0.1f);
    finger.MoveTo(600, 300);
    RunFor(0.6);
    EXPECT_NEAR(flier.Velocity().x, -flight.lane->steering, 0.1f)
        << "back, though still to the right of where he touched";
    finger.Up();
    RunFor(0.4);
    EXPECT_NEAR(flier.Velocity().x, 0, 0.1f);
}

TEST(FlightLane, WhoDoesNothingIsNotCarriedOnForLong) {
    Flight flight;
    Body& flier = *flight.mounted.body;
    flier.SetVelocity({0, 0, 20});
    RunFor(flight.lane->limpAfter - 0.5);
    EXPECT_NEAR(flier.Velocity().z, 20, 0.5f) << "time enough for a dive into a cloud";
    RunFor(3);
    EXPECT_LT(flier.Velocity().z, 1);
}

TEST(FlightLane, ADiveTurnsIntoALeapAndAWayAhead) {
    Flight flight;
    flight.lane->pullUp = 1.3f;
    flight.lane->pullAhead = 0.4f;
    Body& flier = *flight.mounted.body;
    // Without gravity the speed of falling stays as set until the finger goes down.
    flier.useGravity = false;
    const auto speedAfterFalling = [&](float fall) {
        Finger finger;
        RunFor(0.1);
        flier.SetVelocity({0, -fall, 20});
        finger.At(500, 300).Down();
        RunFor(1);
        finger.Up();
        return flier.Velocity();
    };
    // The first hold after leaving the car is used up here, so that it doesn't enter the
    // comparison.
    speedAfterFalling(0);  // he has just left his car
    const float afterHop = speedAfterFalling(12).z;
    EXPECT_GT(speedAfterFalling(25).z, afterHop + 3);
    EXPECT_NEAR(speedAfterFalling(flight.lane->steepest - 1).z, 20, 0.5f) << "a glide is no dive";
}

TEST(GroundSkips, ThrowOnAFewTimesAndNeverWhoHasLostHisWay) {
    Flight flight;
    auto* skips = SceneObject::Create("Ground")->Add<GroundSkips>();
    RagdollController& rider = *flight.mounted.rider;
    Body& flier = *flight.mounted.body;
    rider.ragdollEnabled = rider.animatedRagdollEnabled = true;
    // From 1 m up he falls about half a metre in this time, so an upward speed means that he was
    // thrown on.
    const auto comesDown = [&](float ahead) {
        flier.SetPosition({0, 1, 0});
        flier.SetVelocity({0, -10, ahead});
        RunFor(0.05);
        return flier.Velocity().y > 0;
    };
    // Too slow to be thrown on. This try must not use up a skip, since the loop still expects the
    // full count.
    EXPECT_FALSE(comesDown(skips->slowest - 2));
    for (int i = 0; i < skips->count; ++i) EXPECT_TRUE(comesDown(20));
    EXPECT_FALSE(comesDown(20));
}
