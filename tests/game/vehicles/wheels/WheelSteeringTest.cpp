/*
 * Checks the automatic steering of a car in flight: when it begins, what it aims at and how the
 * angle is split between the wheels. TakeOff enables steering, raises the jump event and runs a
 * frame, after which the wheels hold the new angles. The target is a near goal, the road in one
 * edition, or else the middle of the track.
 */
#include <gtest/gtest.h>

#include "game/level/goals/SceneTarget.h"
#include "game/racing/paths/RacePath.h"
#include "game/vehicles/triggers/JumpTrigger.h"
#include "game/vehicles/wheels/CarWheelsSteering.h"
#include "tests/support/Bodies.h"
#include "tests/support/Edition.h"
#include "tests/support/Frames.h"

using namespace engine;

namespace {

/// A car in the air, 10 m to the right of the middle.
struct SelfSteering : testing::Test {
    PlacedCar car = Car().At(10, 100, 0).Place();
    // Declared after the car because its initializer needs the car's object.
    CarWheelsSteering* steering = car.object->Add<CarWheelsSteering>();

    SelfSteering() {
        PlayEdition(Edition01);
        // Keeps the car in its place in the air, so the angles depend on the targets alone.
        car.body->kinematic = true;
        steering->wheels.assign(car.wheels.begin(), car.wheels.end());
        steering->steerWheels = {car.wheels[0], car.wheels[1]};
        steering->additionalSteerWheels = {car.wheels[2], car.wheels[3]};
    }
    void TakeOff() const {
        steering->EnableSteering = true;
        JumpTrigger::OnJumpEvent.Raise();
        RunFrames(1);
    }
    float Left() const { return car.wheels[0]->steerAngle; }
    float Right() const { return car.wheels[1]->steerAngle; }
};

}  // namespace

TEST_F(SelfSteering, BeginsWithTheJump) {
    steering->EnableSteering = true;
    RunFrames(2);
    EXPECT_EQ(Left(), 0);
    TakeOff();
    // Toward the middle, 50 m ahead; the wheel inside the curve turns further.
    const float asked = -40 * 10 / std::hypot(10.0f, 50.0f);
    EXPECT_LT(Left(), asked);
    EXPECT_GT(Right(), asked);
    EXPECT_LT(Right(), 0);
    EXPECT_EQ(car.wheels[2]->steerAngle, Left());
    EXPECT_EQ(car.wheels[3]->steerAngle, Right());
}

TEST_F(SelfSteering, AimsAtAGoalThatIsNear) {
    auto* goal = SceneObject::Create("Goal")->Add<SceneTarget>();
    // The goal is 20 m to the right and 40 m ahead, about 45 m away, so the car turns right to it.
    goal->SetPosition({30, 100, 40});
    TakeOff();
    EXPECT_GT(Left(), 0);
    // At 60 m ahead the goal is about 63 m away and is ignored, so the car steers left to the
    // middle again.
    goal->SetPosition({30, 100, 60});
    RunFrames(1);
    EXPECT_LT(Left(), 0);
}

TEST_F(SelfSteering, FollowsTheRoadOfItsEdition) {
    // Replaces the edition that the constructor has chosen.
    PlayEdition(Edition32);
    auto* road = SceneObject::Create("Road")->Add<RacePath>();
    TakeOff();
    EXPECT_LT(Left(), 0) << "toward the middle while the road has no course";
    // The course starts at the car and bends to the right, the opposite of the way to the middle,
    // so the sign shows which target is used.
    std::vector<Vector3> bend{{10, 100, 0}, {20, 100, 40}, {60, 100, 60}};
    road->spline = HermitSpline(bend, 1000);
    RunFrames(1);
    EXPECT_GT(Left(), 0);
}

TEST_F(SelfSteering, KnowsTheWayFromEveryPose) {
    EXPECT_FLOAT_EQ(steering->SteerAngle({10, 100, 50}), 0);
    // Going straight has no turning centre to split the angle around, so 0 has to come out as
    // exactly 0 on both sides.
    steering->ApplySteer(0);
    EXPECT_EQ(Left(), 0);
    EXPECT_EQ(Right(), 0);
    car.object->SetLocalAngles({0, 180, 0});
    // The car faces -z, so the target is behind it and +x is on its left. One metre to either side
    // decides between full lock left and full lock right.
    EXPECT_EQ(steering->SteerAngle({11, 100, 50}), -40);
    EXPECT_EQ(steering->SteerAngle({9, 100, 50}), 40);
    car.object->SetLocalAngles({0, 180, 180});  // on its back it can't turn round
    EXPECT_GT(std::fabs(steering->SteerAngle({11, 100, 50})), 0);
    EXPECT_LT(std::fabs(steering->SteerAngle({11, 100, 50})), 2);
    // With three wheels listed the angle is not split, and both front wheels get the plain 20.
    steering->wheels.pop_back();
    steering->ApplySteer(20);
    EXPECT_EQ(Left(), 20);
    EXPECT_EQ(Right(), 20);
}
