/*
 * Checks how a body without real suspension is tilted to match the ground under its wheels. Place
 * builds a road with a step, a car with the wanted wheels and the script that tilts the body, then
 * lets it settle for a second. The tests read the body's local angles afterwards.
 */
#include <gtest/gtest.h>

#include "game/vehicles/wheels/BodyRotationByWheelPositions.h"
#include "tests/support/Boards.h"
#include "tests/support/Bodies.h"

using namespace engine;
using WheelType = RaycastWheelType;

namespace {

/// A body on wheels for show that stand 1 m above the origin, a step under its front ones.
class WheelLooks : public testing::Test {
protected:
    void Place(const std::vector<WheelType>& types, float travel) {
        Thing("Road").At(0, -0.5f, 0).Box(20, 1, 20).Place();
        // The road's upper face is at 0 and the step's at 0.1, and the step covers z from 1 to 2.
        // The front wheels at z = 1.5 are above it, the rear ones at -1.5 are not.
        Thing("Step").At(0, 0.05f, 1.5f).Box(4, 0.1f, 1).Place();
        SceneObject* car = Thing("Car").At(0, 0.5f, 0).Place();
        for (WheelType type : types) AddWheel(car, type, travel);
        body = SceneObject::Create("Body", car);
        Placed<BodyRotationByWheelPositions>(SceneObject::Create("Tilt", car), [&](auto& tilt) {
            tilt.wheelTypes = types;
            tilt.vehicleBody = body;
            tilt.wheelPositionsParent = car;
            tilt.rotationSpeed = -1;
        });
        RunFor(1);
    }
    static void AddWheel(SceneObject* car, WheelType type, float travel) {
        const bool isFront = type == WheelType::FrontLeft || type == WheelType::FrontRight;
        const bool isRight = type == WheelType::FrontRight || type == WheelType::RearRight;
        // Wheels stand 2 m apart across the car and 3 m along it.
        SceneObject* wheel = Thing("Wheel", car).At(isRight ? 1 : -1, 0, isFront ? 1.5f : -1.5f).Place();
        SceneObject::Create("Rim", wheel);
        Placed<WheelPositionRaycaster>(wheel, [&](auto& caster) {
            caster.wheelType = type;
            caster.suspensionTravel = travel;
        });
    }
    // Local angles can be read as 357.5 instead of -2.5, so the signed difference from 0 is used.
    float Pitch() const { return AngleDifference(0, body->LocalAngles().x); }

    SceneObject* body = nullptr;
};

TEST_F(WheelLooks, TiltsTheBodyWithTheGround) {
    Place({WheelType::FrontLeft, WheelType::RearLeft, WheelType::FrontRight, WheelType::RearRight}, 0.2f);
    // The nose is raised by the step, which is a negative pitch. Left and right wheels have the
    // same ground, so there is no roll.
    EXPECT_NEAR(Pitch(), -2.5f, 0.05f);
    EXPECT_NEAR(body->LocalAngles().z, 0, 0.05f);
}

TEST_F(WheelLooks, StaysLevelWithoutTravel) {
    Place({WheelType::FrontLeft, WheelType::RearLeft}, 0);
    // The step is still there, but without suspension travel the wheels can't follow it and the
    // pitch is exactly 0.
    EXPECT_EQ(Pitch(), 0);
}

}  // namespace
