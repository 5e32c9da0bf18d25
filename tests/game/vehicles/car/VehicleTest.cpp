/*
 * Drives a whole vehicle through a run: start, jump, flight, first hit, braking and end. The
 * helpers put a car on level ground and start gameplay, and the tests then call Jump and change
 * body, crates, water or finger input before letting time pass. What counts as a landing or as the
 * end depends on the edition, on the time since the jump and on what the car touches. Several
 * results live in static state, so tests that loop over cases begin a fresh world and take the
 * clock by hand again for each one.
 */
#include <gtest/gtest.h>

#include "engine/render/MeshRenderer.h"
#include "game/characters/ragdoll/RagdollSimpleController.h"
#include "game/economy/result/ResultScreenManager.h"
#include "game/economy/scoring/PointsManager.h"
#include "game/level/goals/FinishTarget.h"
#include "game/level/slingshot/RampSlingshotController.h"
#include "game/level/volumes/TriggerReset.h"
#include "game/vehicles/car/VehicleEndGameConditions.h"
#include "tests/support/Edition.h"
#include "tests/support/MountedRider.h"
#include "tests/support/Run.h"
#include "tests/support/Screen.h"

using namespace engine;

namespace {

/// A vehicle in a run on level ground.
RearWheelDrive* StartedVehicle(MultiProject::MultiProjectTypeEnum edition = Edition01) {
    // The edition is chosen before the car is placed, and inGameplay is set before GameplayStart.
    // The half second at the end lets the car drop from 0.5 and settle on its wheels.
    PlayEdition(edition);
    Ground();
    RearWheelDrive* car = Vehicle().At(0, 0.5f, 0).Place();
    GameManager::inGameplay = true;
    car->GameplayStart();
    RunFor(0.5);
    return car;
}

/// High in the air, where the finger turns it by `turn` each sixtieth of a second.
RearWheelDrive* FlyingVehicle(float turn) {
    RearWheelDrive* car = StartedVehicle();
    car->SetParameters({.torque = 900, .flyingBoost = 10, .flyingBoostTime = 5});
    car->Jump();
    // The jump is made on the ground and the car is lifted afterwards, so that it is already in
    // its flying state and has 50 of free height to turn in.
    car->rigid->SetPosition({0, 50, 0});
    car->useInputAngularVelocity = true;
    car->inputAngularVelocitySpeed = turn;
    return car;
}

/// On its front or rear half.
void DropCrateOn(const RearWheelDrive& car, float z) {
    // The crate starts 1.6 above the car's own position and falls by its weight; the sign of `z`
    // picks the end of the car it strikes.
    Thing("Crate").At(0, car.Position().y + 1.6f, car.Position().z + z).Box(1, 1, 1).Dynamic(20);
}

}  // namespace

TEST(Vehicle, AHitCountsOnlyHalfASecondAfterTheJump) {
    RearWheelDrive* car = StartedVehicle();
    DropCrateOn(*car, -1);
    RunFor(0.4);
    // The first crate has come down before the jump, and such a hit must leave no mark.
    EXPECT_FALSE(car->afterFirstHit);
    car->Jump();
    RunFor(0.4);
    // Still inside the half second after the jump, with the crate possibly lying on the car. The
    // next 0.2 s bring the time to 0.6 s, past that limit, and the second crate can count.
    EXPECT_FALSE(car->afterFirstHit);
    RunFor(0.2);
    DropCrateOn(*car, 1);
    RunFor(0.6);
    EXPECT_TRUE(car->afterFirstHit);
    EXPECT_TRUE(RearWheelDrive::firstHitDone);
    EXPECT_TRUE(car->braking);
}

TEST(Vehicle, WheelsAloneAreALandingInSomeEditions) {
    for (const auto edition : {Edition01, Edition15}) {
        World::StartAfresh();
        Clock::ByHand();
        RearWheelDrive* car = StartedVehicle(edition);
        car->Jump();
        car->rigid->SetVelocity({0, 0, 20});
        RunFor(1);
        // The car runs along level ground at 20 without being hit by anything. Edition15 takes the
        // touch of the wheels for a landing and brakes; Edition01 does not.
        EXPECT_EQ(car->braking, edition == Edition15);
    }
}

TEST(Vehicle, AHaltRightAfterTheJumpIsNoLanding) {
    RearWheelDrive* car = StartedVehicle(Edition15);
    car->Jump();
    // With the time scale at 0 the whole second passes without game time. If the wait after the
    // jump ran on regardless, the car would count as landed in the 0.1 s that follow.
    Clock::SetTimeScale(0);
    RunFor(1);
    Clock::SetTimeScale(1);
    RunFor(0.1);
    EXPECT_FALSE(car->braking);
}

TEST(Vehicle, AirTimeEndsOnItsWheels) {
    RearWheelDrive* car = StartedVehicle(Edition02);
    auto* points = Thing("Points").Place()->Add<PointsManager>();
    points->enabledPointsType[size_t(PointsManager::PointsType::airTime)] = true;
    RunFrames(1);
    points->SetEnabled(true);
    car->Jump();
    RunFor(0.3);
    // The `drifting` flag stands for air time being counted here. It is on 0.3 s after the jump
    // and off by 0.7 s.
    EXPECT_TRUE(points->drifting);
    RunFor(0.4);
    EXPECT_FALSE(points->drifting);
}

TEST(Vehicle, RunGoesOnWhileItsDummyFlies) {
    RearWheelDrive* car = StartedVehicle(Edition09);
    Thing seat("Dummy", car->Host());
    auto* dummy = seat.At(0, 2, 0).Layer(RearWheelDrive::Ragdoll1LayerValue()).Place()->Add<RagdollSimpleController>();
    dummy->mainRigid = Thing("Trunk", dummy->Host()).Ball(0.3f).Dynamic(40).Place()->Get<Body>();
    dummy->canTriggerWin = true;
    // A car this slow would end its run after 1 s below the minimum speed. The 3 s of waiting
    // further down are well beyond that.
    car->Host()->Add<VehicleEndGameConditions>()->minVelocityMaxDuration = 1;
    car->Jump();
    car->rigid->SetVelocity({0, 0, 1});
    // The trigger makes the dummy the one thrown at the goal; the assertion after it guards this,
    // since the rest of the test has no meaning otherwise.
    dummy->HandleTriggerEnter();
    ASSERT_EQ(RagdollSimpleController::ThrownAtGoal(), dummy);
    dummy->mainRigid->SetVelocity({0, 20, 20});
    RunFor(3);
    EXPECT_FALSE(car->isEnded);
    // Freezing the trunk stops the dummy's flight. Nothing holds the run open any more and the
    // slow car may end it.
    dummy->mainRigid->kinematic = true;
    RunFor(3);
    EXPECT_TRUE(car->isEnded);
}

TEST(Vehicle, EndsAtTheFinishHoweverFastItsRiderFlies) {
    const MountedRider mounted(Edition04);
    mounted.rider->EnableRagdoll(true);
    for (Body* bone : mounted.bones) bone->SetVelocity({0, 0, 10});
    mounted.drive->EnableBraking();
    RunFor(5);
    // Both assertions set the scene: five seconds of braking have not ended the run and the rider
    // still moves faster than 5. So the end seen below comes from the finish alone.
    ASSERT_FALSE(mounted.drive->isEnded);
    ASSERT_GT(mounted.rider->velocity().Length(), 5);
    FinishTarget::IsDone = true;
    RunFor(0.2);
    EXPECT_TRUE(mounted.drive->isEnded);
}

TEST(Vehicle, FliesOnWhenItsTrailerLands) {
    RearWheelDrive* car = StartedVehicle(Edition15);
    Wheel* trailerWheel;
    Thing("Trailer wheel", Thing("Trailer").At(9, 0.5f, 0).Box(1, 0.2f, 1).Dynamic(50).Place()).With(trailerWheel);
    // The trailer's wheel takes the place of one of the car's own. It stays on the ground at x = 9
    // while the car is lifted to 60, so one entry of `wheels` is grounded during the flight.
    car->wheels[0] = trailerWheel;
    car->Jump();
    car->rigid->SetPosition({0, 60, 0});
    RunFor(1);
    EXPECT_TRUE(trailerWheel->IsGrounded());
    // The grounded trailer wheel must not spoil this flag, or the car would brake in mid-air.
    EXPECT_TRUE(car->allWheelsInAir);
    EXPECT_FALSE(car->braking);
}

TEST(Vehicle, ItsBoostIsUsedUpOnlyOnceItWasFilled) {
    // The value is static and can be asked before a car exists; both then and for a car without a
    // boost time it reads as full.
    EXPECT_EQ(RearWheelDrive::AvailableBoostTimeNormalized(), 1);
    RearWheelDrive* car = StartedVehicle();
    EXPECT_EQ(RearWheelDrive::AvailableBoostTimeNormalized(), 1);
    car->SetParameters({.torque = 900, .flyingBoost = 10, .flyingBoostTime = 0.5f});
    car->Jump();
    car->EnableBoost();
    RunFor(0.25);
    // Half of the boost time is gone: 1 - 0.25 / 0.5 = 0.5. The margin covers whole steps of the
    // simulation.
    EXPECT_NEAR(RearWheelDrive::AvailableBoostTimeNormalized(), 0.5f, 0.05f);
    RunFor(0.5);
    EXPECT_FALSE(car->addFlyingBoost);
    // The last step may take a little more than was left, so the value can end below 0.
    EXPECT_LE(RearWheelDrive::AvailableBoostTimeNormalized(), 0);
}

TEST(Vehicle, HoldingTheScreenInTheAirRaisesTheNose) {
    RearWheelDrive* car = FlyingVehicle(0.1f);
    // At 0.1 each sixtieth the limit of 0.5 is reached after about five steps. Without it, half a
    // second would build up a spin of about 3.
    car->inputAngularVelocityLimit = 0.5f;
    Finger().At(500, 500).Down();
    RunFor(0.5);
    EXPECT_NEAR(car->rigid->Spin().x, -0.5f, 0.1f);
    EXPECT_GT(car->Host()->Forward().y, 0.1f);
    Finger().Up();
    // Letting go must leave a spin the other way, which lowers the nose again.
    EXPECT_GT(car->rigid->Spin().x, 0.2f);
}

TEST(Vehicle, TurnsInTheAirAlikeOnASlowDevice) {
    const auto spinAfter = [](int frames, double frame) {
        RearWheelDrive* car = FlyingVehicle(0.01f);
        Finger finger;
        finger.At(500, 500).Down();
        while (frames--) Loop::Step(frame);
        return car->rigid->Spin().x;
    };
    // Both runs last half a second: 30 steps of 1/60 and 15 of 1/30. The turn is given per
    // sixtieth, so a longer step has to add proportionally more.
    const float fast = spinAfter(30, 1.0 / 60);
    EXPECT_LT(fast, -0.2f);
    EXPECT_NEAR(spinAfter(15, 1.0 / 30), fast, 0.04f);
}

TEST(Vehicle, DraggingInTheAirRollsAndPushesItUntilTheFirstHit) {
    PlayEdition(Edition18);
    Ground();
    RearWheelDrive* car = Vehicle().At(0, 30, 0).Place();
    // The car is marked as not selected and then selected again after the rotation flag is set, so
    // that SelectCar sees the flag. This is why StartedVehicle is not used here.
    car->isSelected = false;
    car->useInputRotationFromFirstGame = true;
    car->SelectCar();
    GameManager::inGameplay = true;
    car->GameplayStart();
    car->Jump();
    Finger finger;
    finger.At(500, 500).Down().MoveTo(600, 500).MoveTo(700, 500);
    RunFor(1);
    const float roll = car->inputRotationTrans->LocalRotation().Angles().z;
    // Angles run from 0 to 360, so 270 to 350 means a roll of 10 to 90 degrees to the negative
    // side.
    EXPECT_LT(roll, 350);
    EXPECT_GT(roll, 270);
    EXPECT_GT(car->Position().x, 0.1f);
    // Four seconds in all are enough to fall from 30, which takes about 2.5 s. After the hit the
    // finger goes far to the left, and the stored roll must stay exactly as it was.
    RunFor(3);
    ASSERT_TRUE(car->afterFirstHit);
    const float heldRoll = car->inputRotationZ;
    finger.MoveTo(100, 500);
    RunFor(0.2);
    EXPECT_EQ(car->inputRotationZ, heldRoll);
}

TEST(Vehicle, CelebratesWhereItStoppedButNotOutOfBounds) {
    for (const bool isOutOfBounds : {false, true}) {
        World::StartAfresh();
        Clock::ByHand();
        RearWheelDrive* car = StartedVehicle();
        car->happyEndingObject = SceneObject::Create("Ending");
        // The ending starts hidden at a height of 9, so the test can tell whether it was moved
        // down to the ground or left untouched.
        car->happyEndingObject->SetPosition({0, 9, 0});
        car->happyEndingObject->SetActive(false);
        car->Jump();
        // A thin reset volume just above the ground covers the place where the car stopped and
        // makes it out of bounds.
        if (isOutOfBounds) Thing("Lava").At(0, 0.02f, 0).Box(50, 0.02f, 50).Trigger().Place()->Add<TriggerReset>();
        car->DoEndGame(true);
        EXPECT_NE(car->happyEndingObject->IsActive(), isOutOfBounds);
        EXPECT_NEAR(car->happyEndingObject->Position().y, isOutOfBounds ? 9 : 0, 0.01f);
    }
}

TEST(Vehicle, WaitsOnASlingshotUntilItIsShot) {
    PlayEdition(Edition01);
    Ground();
    // The slingshot must exist before GameplayStart, which then leaves the car switched off until
    // the shot.
    SceneObject::Create("Slingshot")->Add<RampSlingshotController>();
    RearWheelDrive* car = Vehicle().At(0, 0.5f, 0).Place();
    car->GameplayStart();
    EXPECT_FALSE(car->IsEnabled());
    car->SlingshotShoot(100);
    EXPECT_TRUE(car->IsEnabled());
    EXPECT_EQ(car->rigid->Velocity(), Vector3(0, 0, 15));
}

TEST(Vehicle, ADestroyedOneDisappearsOrBurnsOut) {
    for (const bool burnsOut : {false, true}) {
        World::StartAfresh();
        Clock::ByHand();
        RearWheelDrive* car = StartedVehicle();
        auto* shell = car->Host()->Child(0)->Add<MeshRenderer>();
        car->renderers = {shell};
        car->blackOnDestroy = burnsOut;
        car->Jump();
        car->SoftResetGameplay(true);
        // With blackOnDestroy the shell stays visible and the body goes on moving. Otherwise the
        // shell is hidden and the body frozen. In neither case is the scene won.
        EXPECT_EQ(shell->IsEnabled(), burnsOut);
        EXPECT_EQ(car->rigid->kinematic, !burnsOut);
        EXPECT_FALSE(car->SceneWin());
    }
}

TEST(Vehicle, IsSlowedByTheWaterBelowItWhateverItCarries) {
    RearWheelDrive* car = StartedVehicle();
    car->Jump();
    // A trigger that rides with the car and lies between it and the water. It must not hide the
    // water: the speed still falls from 40 to 10.
    Thing("Roller", car->Host()).Box(3, 0.7f, 3).Trigger();
    Thing("Wet").At(0, 0.1f, 0).Layer(Layers::Number("Water")).Box(50, 0.1f, 50).Trigger();
    car->rigid->SetVelocity({0, 0, 40});
    car->SoftResetGameplay(false);
    EXPECT_NEAR(car->rigid->Velocity().z, 10, 0.01f);
}

TEST(Vehicle, KeepsTheDistanceOfTheFinishWhenItRollsIntoTheWaterBehindIt) {
    SceneObject::Create("Result")->Add<ResultScreenManager>();
    RearWheelDrive* car = StartedVehicle();
    car->Jump();
    car->currentDistance = 262;
    car->DoEndGame(false);
    // The run has already ended at 262. Rolling on to 394 and then resetting in the water must not
    // overwrite the reported distance.
    car->currentDistance = 394;
    car->SoftResetGameplay(false);
    EXPECT_EQ(ResultScreenManager::Instance()->totalDistance, 262);
}
