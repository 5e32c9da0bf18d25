/*
 * Checks the simpler figures that ride along, and the trigger that ends a run-up. Seat builds a
 * passenger with one body, either on the car or free, and the tests then move things into it or
 * raise the collision event. A passenger on a car stays put until the drive's afterJump is set,
 * after which a touch or crash frees it with the car's speed.
 */
#include <gtest/gtest.h>

#include "game/characters/ragdoll/RagdollSimpleController.h"
#include "game/characters/ragdoll/RagdollVerySimpleController.h"
#include "game/characters/ragdoll/RunningStartEndTrigger.h"
#include "tests/support/Edition.h"
#include "tests/support/Frames.h"
#include "tests/support/PlayerCar.h"

using namespace engine;

/// One that sits high above the vehicle, or on nothing.
template <class Passenger>
static Passenger* Seat(const PlayerCar& car, bool rides = true) {
    SceneObject* seat = SceneObject::Create("Passenger", rides ? car.drive->Host() : nullptr);
    // Kept inactive while it is put together, so the passenger wakes up with its body, vehicle and
    // layer already set.
    seat->SetActive(false);
    Thing hip("Hip", seat);
    hip.At(0, 3, 0).Layer(RearWheelDrive::Ragdoll1LayerValue()).Box(0.4f, 0.4f, 0.4f).Dynamic(5).Weightless();
    auto* passenger = seat->Add<Passenger>();
    passenger->mainRigid = hip.Place()->Get<Body>();
    passenger->myVehicleRigid = car.body;
    seat->layer = hip.Place()->layer;
    seat->SetActive(true);
    return passenger;
}

TEST(Passengers, FlyOffAtTheFirstTouchAfterTheJump) {
    PlayerCar car;
    auto* passenger = Seat<RagdollSimpleController>(car);
    // At 10 units a second the car brings the passenger past the first fly before the jump and
    // past the second, at 8, after it. They weigh so little that the speed stays near 10.
    for (float z : {3, 8}) Thing("Fly").At(0, 3, z).Ball(0.05f).Dynamic(0.001f).Weightless();
    car.body->SetVelocity({0, 0, 10});
    RunFor(0.5);
    EXPECT_FALSE(passenger->physicEnabled);
    EXPECT_FLOAT_EQ(passenger->mainRigid->Position().z, car.body->Position().z);
    car.drive->afterJump = true;
    RunFor(0.4);
    EXPECT_TRUE(passenger->physicEnabled);
    EXPECT_EQ(passenger->Host()->Parent(), nullptr);
    EXPECT_FALSE(passenger->mainRigid->kinematic || passenger->mainRigid->Get<Collider>()->isTrigger);
    EXPECT_NEAR(passenger->mainRigid->Velocity().z, 10, 0.1f);

    passenger->PrepareForShredd({0, 3, 9}, {}, true);
    EXPECT_TRUE(car.drive->isEnded);  // also without damage to show
    RunFrames(2);
    // The velocity handed over is zero, and it must replace the 10 that the body had in flight.
    EXPECT_EQ(passenger->mainRigid->Velocity(), Vector3());
}

TEST(Passengers, WithoutAVehicleFallAtAnyTouch) {
    // The car is 50 units below, so it plays no part in the touch, and afterJump is left unset.
    PlayerCar car({0, -50, 0});
    auto* passenger = Seat<RagdollSimpleController>(car, false);
    // In 0.3 seconds the ball could cover 3 units, more than the 2 that separate it from the
    // passenger.
    Thing("Ball").At(0, 3, 2).Ball(0.2f).Dynamic().Weightless().Place()->Get<Body>()->SetVelocity({0, 0, -10});
    RunFor(0.3);
    EXPECT_TRUE(passenger->physicEnabled);
}

TEST(Passengers, TheHiddenOneShowsUpAtTheCrash) {
    PlayerCar car;
    auto* passenger = Seat<RagdollVerySimpleController>(car);
    passenger->leavesVehicle = true;
    SceneObject* stiff = SceneObject::Create("Stiff");
    passenger->objectsToDisable = {stiff};
    car.body->SetVelocity({0, 0, 10});
    // A crash before the jump must leave the passenger hidden. The same event counts once
    // afterJump is set.
    VehicleEvents::OnFirstCollisionEvent.Raise();
    EXPECT_FALSE(passenger->Host()->IsActive());
    car.drive->afterJump = true;
    VehicleEvents::OnFirstCollisionEvent.Raise();
    EXPECT_TRUE(passenger->Host()->IsActive());
    EXPECT_FALSE(stiff->IsActive());
    EXPECT_EQ(passenger->mainRigid->Velocity(), Vector3(0, 0, 10));
    EXPECT_FALSE(passenger->Above<RearWheelDrive>());
}

TEST(Passengers, ARunUpEndsOnlyOnce) {
    PlayerCar car;
    RunningStartEndTrigger* end;
    Thing("End").At(0, 0, 3).Box(4, 4, 1).Trigger().With(end);
    // Unlike the plain pointer, the reference can tell that the component is gone. The car covers
    // 5 units and so meets the trigger, which begins at 2.5.
    const Ref<RunningStartEndTrigger> kept = end;
    car.body->SetVelocity({0, 0, 10});
    RunFor(0.5);
    EXPECT_FALSE(kept);
}
