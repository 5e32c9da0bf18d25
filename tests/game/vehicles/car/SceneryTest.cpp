/*
 * Checks the small components around the driven vehicle: doors, passing traffic, visible and
 * physical wheels, spin damping and per-vehicle scenery. A test builds scene objects by hand, adds
 * the component, sets its public fields and then lets simulated time pass with RunFor (seconds) or
 * RunFrames (steps). Results are read back from the transform, the body or the component itself.
 * Since nothing moves between those calls, the places where a test sets fields, raises events and
 * lets time run are part of what it checks.
 */
#include <gtest/gtest.h>

#include "game/vehicles/CurrentVehicle.h"
#include "game/vehicles/car/CustomCarAction.h"
#include "game/vehicles/car/DoorController.h"
#include "game/vehicles/car/DrivingCar.h"
#include "game/vehicles/car/RearWheelDrive.h"
#include "game/vehicles/car/RigidEventSender.h"
#include "game/vehicles/car/SlowRigidbodyRotate.h"
#include "game/vehicles/car/TorqueOnInput.h"
#include "game/vehicles/car/WheelRotate.h"
#include "tests/support/Bodies.h"
#include "tests/support/Frames.h"
#include "tests/support/SmallEconomy.h"

using namespace engine;

TEST(Door, TurnsBackFromWhereItIs) {
    auto* door = SceneObject::Create("Door")->Add<DoorController>();
    door->doorOpenRotation = {0, 90, 0};
    door->speed = 5;
    RunFor(0.5);
    // Half a second passes without a request and the door must not have moved.
    EXPECT_EQ(door->Rotation(), Quaternion::Identity);
    door->OpenDoor();
    RunFor(0.1);
    const float half = door->Host()->LocalAngles().y;
    // After 0.1 s the door is somewhere between 0 and 90 degrees. The wide range makes sure that
    // closing starts from a half-open door without fixing the exact easing.
    EXPECT_TRUE(half > 10 && half < 80) << half;
    door->CloseDoor();
    RunFor(2);
    EXPECT_LT(AngleBetween(door->Rotation(), Quaternion::Identity), 0.5f);
    // Once shut, the component switches itself off, so a closed door costs no further updates.
    EXPECT_FALSE(door->IsEnabled());
}

TEST(Traffic, ACarLoopsAlongTheRoad) {
    SceneObject* road = SceneObject::Create("Road");
    SceneObject* car = SceneObject::Create("Car", road);
    auto* driving = car->Add<DrivingCar>();
    driving->straightForwardDriving = true;
    driving->speed = 4;
    driving->minPoint = SceneObject::Create("From", road);
    driving->maxPoint = SceneObject::Create("To", road);
    driving->maxPoint->SetLocalPosition({0, 0, 10});
    std::vector<float> places;
    for (int frame = 0; frame < 4; ++frame) {
        RunFrames(1);
        places.push_back(car->LocalPosition().z);
    }
    // The car gains its speed of 4 with each frame: 4, then 8. The next step would reach 12, past
    // the maxPoint at 10, so it is put back to the minPoint at 0 and starts over with 4.
    EXPECT_EQ(places, (std::vector<float>{4, 8, 0, 4}));
}

TEST(Traffic, ACarLeavesItsLaneBeforeThePlayer) {
    SmallEconomy economy;
    economy.scene.edition = Edition42;  // whose vehicles have no body
    economy.Open();
    CurrentVehicle()->SetPosition({});
    SceneObject* object = SceneObject::Create("Car");
    object->SetPosition({2, 0, 30});
    auto* driving = object->Add<DrivingCar>();
    // Both curves are straight lines, so sideways shift and turn grow evenly to their full value.
    driving->curvePos = driving->curveRot = Curve::Linear(0, 0, 1, 1);
    RunFrames(10);
    // Ten frames in, the car still keeps its lane at x = 2; the swerve comes in the 0.6 s that
    // follow.
    EXPECT_EQ(object->Position().x, 2);
    RunFor(0.6);
    // The side may differ from run to run, so the test reads it from the sign of x. Place and
    // angle must then agree: -2 goes with 200 degrees and 5.2 with 160, which is 20 to either side
    // of 180.
    const bool crosses = object->Position().x < 0;
    EXPECT_NEAR(object->Position().x, crosses ? -2 : 5.2f, 1e-3f);
    EXPECT_NEAR(object->LocalAngles().y, crosses ? 200 : 160, 0.01f);
    // Now it is 31 behind the player at the origin. One frame later it must be back in its lane at
    // x = 2.
    object->SetPosition({0, 0, -31});
    RunFrames(1);
    EXPECT_EQ(object->Position().x, 2);
}

TEST(VisibleWheels, TurnWithTheWayOnTheGround) {
    SceneObject* racer = SceneObject::Create("Racer");
    SceneObject *first = SceneObject::Create("Wheel", racer), *second = SceneObject::Create("Wheel", racer);
    racer->Add<WheelRotate>()->wheels = {first, second};
    RunFrames(1);
    // The racer moves 1 along z and 3 upwards. The height must not count: the wheel turns by the
    // way of 1, not by the straight distance of about 3.16.
    racer->SetPosition({0, 3, 1});
    RunFrames(1);
    EXPECT_NEAR(second->LocalAngles().x, 87.69f, 0.1f);
}

TEST(WheelBodies, ComeBackToTheirAxleOnlyFromFarOff) {
    SceneObject* frame = SceneObject::Create("Frame");
    auto* drive = frame->Add<TorqueOnInput>();
    drive->canUse = true;
    // The two drifts lie on either side of the tolerance: 0.1 is left alone, while 0.2 is brought
    // back to 0. Weightless bodies keep gravity out of the result.
    for (const float drift : {0.1f, 0.2f})
        drive->wheelsZeroXZ.push_back(
            Thing("Wheel", frame).At(drift, 0, 0).Dynamic().Weightless().Place()->Get<Body>());
    RunFrames(3);
    EXPECT_NEAR(drive->wheelsZeroXZ[0]->Position().x, 0.1f, 1e-4f);
    EXPECT_NEAR(drive->wheelsZeroXZ[1]->Position().x, 0, 1e-4f);
}

TEST(SlowedSpin, LastsUntilAWhileAfterTheLastHit) {
    SceneObject* vehicle = Thing("Vehicle").Dynamic().Weightless().Place();
    Body* body = vehicle->Get<Body>();
    body->angularDrag = 0.5f;
    SceneObject* bumper = Thing("Bumper", vehicle).Box(1, 1, 1).Place();
    bumper->Add<SlowRigidbodyRotate>();
    // Raises the vehicle's collision event with the bumper's collider, as if the bumper had been
    // struck, so no real crash is needed.
    const auto hit = [&] { vehicle->Get<RigidEventSender>()->OnCollisionEnterEvent.Raise(bumper->Get<Collider>()); };
    hit();
    RunFor(1);
    hit();
    RunFor(1);
    // This is 2 s after the first hit but 1 s after the second. The higher drag must still hold,
    // and 0.6 s later the old 0.5 is back, so the second hit has restarted the wait.
    EXPECT_FLOAT_EQ(body->angularDrag, 5);
    RunFor(0.6);
    EXPECT_FLOAT_EQ(body->angularDrag, 0.5f);
}

TEST(VehicleActions, TheFirstThatNamesTheVehicleCounts) {
    SceneObject* object = SceneObject::Create("Spoiler");
    // The object stays inactive while its actions and the roster are filled in; activating it
    // below is what makes the action apply them.
    object->SetActive(false);
    object->SetPosition({1, 0, 0});
    SceneObject *ramp = SceneObject::Create("Ramp"), *usual = SceneObject::Create("Usual");
    ramp->SetActive(false);
    usual->SetActive(false);
    auto* action = object->Add<CustomCarAction>();
    action->customActions = {{{"Truck"}, {5, 0, 0}, {}, {1, 1, 1}}};
    // The entry flagged true names no vehicle and serves as the fallback. It stands first in the
    // list, yet for "Truck" the second entry wins, since that one names it.
    action->customObjectActions = {{true, {}, {usual}, {}}, {false, {"Truck"}, {ramp}, {}}};
    SceneObject::Create("Roster")->Add<NewCarCounterManager>()->carParameters = {{.name = "Truck"}};
    object->SetActive(true);
    RunFrames(1);
    EXPECT_EQ(object->Position(), Vector3(5, 0, 0));
    EXPECT_TRUE(ramp->IsActive());
    EXPECT_FALSE(usual->IsActive());

    // Names are compared with their case, so "truck" matches no entry. The object returns to its
    // first place at x = 1 and the fallback's object is shown.
    action->SelectedCar({.name = "truck"});
    EXPECT_EQ(object->Position(), Vector3(1, 0, 0));
    EXPECT_TRUE(usual->IsActive());
}
