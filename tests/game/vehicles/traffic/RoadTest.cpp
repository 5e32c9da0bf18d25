/*
 * Runs doors and traffic cars on simulated time and reads their transforms back. Each test builds
 * its objects in code, advances the clock with RunFor or RunFrames, and compares positions or
 * angles, so every expected number depends on the time or frames that ran before it.
 */
#include <gtest/gtest.h>

#include "game/vehicles/CurrentVehicle.h"
#include "game/vehicles/car/RearWheelDrive.h"
#include "game/vehicles/traffic/DoorController.h"
#include "game/vehicles/traffic/DrivingCar.h"
#include "tests/support/SmallEconomy.h"

using namespace engine;

TEST(Door, TurnsBackFromWhereItIs) {
    auto* door = SceneObject::Create("Door")->Add<DoorController>();
    door->doorOpenRotation = {0, 90, 0};
    door->speed = 5;
    RunFor(0.5);
    EXPECT_EQ(door->Rotation(), Quaternion::Identity);
    door->OpenDoor();
    RunFor(0.1);
    // Taken in mid swing, so the close below has to turn back from a partial angle and not from
    // the fully open 90 degrees.
    const float half = door->Host()->LocalAngles().y;
    EXPECT_TRUE(half > 10 && half < 80) << half;
    door->CloseDoor();
    RunFor(2);
    EXPECT_LT(AngleBetween(door->Rotation(), Quaternion::Identity), 0.5f);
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
    // The speed of 4 counts per frame: 4, then 8, and as 12 would pass the far point at 10 the car
    // is back at 0 and goes on to 4.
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
    driving->curvePos = driving->curveRot = Curve::Linear(0, 0, 1, 1);
    RunFrames(10);
    EXPECT_EQ(object->Position().x, 2);
    RunFor(0.6);
    const bool crosses = object->Position().x < 0;
    // Either side is accepted. The car ends at -2 with a yaw of 200 or at 5.2 with 160, which is
    // 20 degrees to one side or the other of 180.
    EXPECT_NEAR(object->Position().x, crosses ? -2 : 5.2f, 1e-3f);
    EXPECT_NEAR(object->LocalAngles().y, crosses ? 200 : 160, 0.01f);
    // Once the car is 31 m behind the player, a single frame puts it back on its old lane at x =
    // 2.
    object->SetPosition({0, 0, -31});
    RunFrames(1);
    EXPECT_EQ(object->Position().x, 2);
}
