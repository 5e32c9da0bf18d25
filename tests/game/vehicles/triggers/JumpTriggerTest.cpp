/*
 * Checks the moments around a jump: the take-off at the end of the ramp, the landing on a runway,
 * and the end of a run that has become too slow. Take-offs are fired by hand through TriggerNow
 * and TriggerAfter, in that order, so no vehicle has to drive up a ramp. Jump events and game
 * flags are static and reach every script that listens or asks.
 */
#include <gtest/gtest.h>

#include "game/characters/ragdoll/RagdollController.h"
#include "game/core/flow/GameManager.h"
#include "game/vehicles/car/VehicleEndGameConditions.h"
#include "game/vehicles/triggers/JumpTrigger.h"
#include "game/vehicles/triggers/LandingTrigger.h"
#include "tests/support/PlayerCar.h"
#include "tests/support/Screen.h"
#include "tests/support/SmallEconomy.h"

using namespace engine;

namespace {

TEST(TakeOff, HappensOnceAndReleasesTheRampEachTime) {
    PlayEdition(Edition01);
    auto* ramp = Thing("Ramp end").Box(4, 4, 1).Place()->Add<JumpTrigger>();
    ramp->disableIsTriggerOnCollider = true;
    RunFrames(1);
    auto* shape = ramp->Get<Collider>();
    // The box was placed solid, so it is the ramp script that made it a trigger in its first
    // frame.
    EXPECT_TRUE(shape->isTrigger);
    int jumps = 0, after = 0;
    JumpTrigger::OnJumpEvent.Subscribe([&] { ++jumps; });
    JumpTrigger::OnAfterJumpEvent.Subscribe([&] { ++after; });
    for (int i = 0; i < 2; ++i) {
        // Restored by hand so that the second pass can show the collider being released again. The
        // events, in contrast, are raised for the first take-off and not repeated.
        shape->isTrigger = true;
        ramp->TriggerNow();
        ramp->TriggerAfter();
        EXPECT_FALSE(shape->isTrigger);
    }
    EXPECT_EQ(jumps, 1);
    EXPECT_EQ(after, 1);
}

TEST(TakeOff, VehicleGetsItsExtraSpeedWhenTheRiderHasLeft) {
    SmallEconomy().Open();
    RearWheelDrive* car = SmallEconomy::Roster().CarScript();
    auto* rider = SceneObject::Create("Rider")->Add<RagdollController>();
    car->ragdollController = rider;
    // Gravity and drag are off, so the speeds below change through the ramp alone.
    car->rigid->useGravity = false;
    car->rigid->drag = 0;
    car->rigid->SetVelocity({0, 0, 10});
    // The ramp stands 900 m away, where the car can't touch it and set it off a second time.
    auto* ramp = Thing("Ramp end").At(0, 0, 900).Box(1, 1, 1).Place()->Add<JumpTrigger>();
    ramp->addCurrentVelocityToVehicle = ramp->addVelocityToVehicle = true;
    ramp->addCurrentVelocityToVelMultiplier = {2, 2};
    ramp->addVelocityValue = {0, 3, 0};
    RunFrames(1);
    ramp->TriggerNow();
    ramp->TriggerAfter();
    RunFrames(5);
    // Five frames after the take-off the speed is still the old one, as the extra speed waits for
    // the rider's ragdoll.
    EXPECT_NEAR(car->rigid->Velocity().z, 10, 0.1f);
    rider->physicRagdollEnabled = true;
    RunFrames(5);
    // Twice the current speed is added to it, 10 + 2 * 10 = 30 along z. The fixed part adds 3
    // upward.
    EXPECT_NEAR(car->rigid->Velocity().z, 30, 0.1f);
    EXPECT_NEAR(car->rigid->Velocity().y, 3, 0.1f);
}

TEST(TakeOff, PreparesTheRiderOfAVehicleWithoutABody) {
    SmallEconomy economy;
    economy.scene.edition = Edition42;
    economy.Open();
    auto* rider = SceneObject::Create("Rider")->Add<RagdollController>();
    // The rider is made known through the static instance, since nothing in this test connects it
    // with a vehicle.
    RagdollController::Ins = rider;
    auto* ramp = Thing("Ramp end").Box(1, 1, 1).Place()->Add<JumpTrigger>();
    ramp->forcePlayerRotation = ramp->ignoreStartVelocity = true;
    RunFrames(1);
    ramp->TriggerNow();
    EXPECT_TRUE(rider->isIgnoreStartingVelocity);
}

TEST(Landing, GlidesOutWithinASecondAboveTheRunway) {
    PlayEdition(Edition01);
    // The box reaches from y = -5 to 15, so the car at y = 2 starts inside and is caught at once.
    auto* runway = Thing("Runway").At(0, 5, 0).Box(20, 20, 20).Trigger().Place()->Add<LandingTrigger>();
    PlayerCar car({0, 2, 0});
    car.body->SetVelocity({0, -10, 10});
    auto* wheel = SceneObject::Create("Wheel", car.body->Host())->Add<Wheel>();
    wheel->motorTorque = 800;
    car.drive->wheels = {wheel};
    RunFor(0.5);
    EXPECT_TRUE(car.body->kinematic);
    EXPECT_EQ(wheel->motorTorque, 0) << "else it drives off by itself";
    RunFor(1);
    EXPECT_FALSE(car.body->kinematic);
    // The resting height is counted from the runway's centre at y = 5, not from the lower face of
    // its box.
    EXPECT_NEAR(car.body->Position().y, 5 + runway->planeMinHeightFactor, 0.3f);
    // Slowing evenly from 10 m/s to 0 within one second covers 10 / 2 = 5 m.
    EXPECT_NEAR(car.body->Position().z, 5, 0.5f);
}

TEST(SlowRun, EndsAfterFourSeconds) {
    PlayEdition(Edition01);
    GameManager::inGameplay = true;
    PlayerCar car;
    auto* conditions = car.drive->Host()->Add<VehicleEndGameConditions>();
    // Sets the speed, lets the time pass and tells whether the run has ended. The calls build on
    // each other, as slow time carries over from one to the next. 3.1 m/s is fast enough to start
    // the count again, while 3 still counts as slow.
    const auto ends = [&](float speed, double seconds) {
        car.body->SetVelocity({0, 0, speed});
        RunFor(seconds);
        return car.drive->isEnded;
    };
    EXPECT_FALSE(ends(0, 10)) << "waits for the first touch";
    EXPECT_FALSE(ends(3.1f, 0.1));
    EXPECT_FALSE(ends(0, 10)) << "a short press that didn't bring it off the ramp";
    Finger finger;
    finger.Down();
    EXPECT_FALSE(ends(0, 3.9)) << "against a wall";
    finger.Up();
    // From here on slow time counts; before the jump even 10 s of standing still end nothing.
    car.drive->Jump();
    EXPECT_FALSE(ends(3.1f, 0.1));
    EXPECT_FALSE(ends(3, 3.9));
    EXPECT_FALSE(ends(3.1f, 0.1)) << "begins anew";
    EXPECT_FALSE(ends(3, 3.9));
    GameManager::win = true;
    EXPECT_FALSE(ends(3, 1));
    GameManager::win = false;
    // The 3.9 s from before the win still count, so with 0.3 s more the slow time passes 4 s.
    // While the win flag was set the run could not end.
    EXPECT_TRUE(ends(3, 0.3)) << conditions->minVelocityTime;
}

}  // namespace
