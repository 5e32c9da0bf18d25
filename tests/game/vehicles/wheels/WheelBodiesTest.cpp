/*
 * Checks two scripts for wheels: one that spins visible wheels by the distance driven, and one
 * that pulls wheel bodies back to their axle when they have drifted too far sideways.
 */
#include <gtest/gtest.h>

#include "game/vehicles/wheels/TorqueOnInput.h"
#include "game/vehicles/wheels/WheelRotate.h"
#include "tests/support/Bodies.h"
#include "tests/support/Frames.h"

using namespace engine;

TEST(VisibleWheels, TurnWithTheWayOnTheGround) {
    SceneObject* racer = SceneObject::Create("Racer");
    SceneObject *first = SceneObject::Create("Wheel", racer), *second = SceneObject::Create("Wheel", racer);
    racer->Add<WheelRotate>()->wheels = {first, second};
    RunFrames(1);
    racer->SetPosition({0, 3, 1});
    RunFrames(1);
    // Just the 1 m along z turns the wheel. With the 3 m of height included the way would be about
    // 3.16 m and the angle over three times as large.
    EXPECT_NEAR(second->LocalAngles().x, 87.69f, 0.1f);
}

TEST(WheelBodies, ComeBackToTheirAxleOnlyFromFarOff) {
    SceneObject* frame = SceneObject::Create("Frame");
    auto* drive = frame->Add<TorqueOnInput>();
    drive->canUse = true;
    // The two drifts lie on either side of the tolerance: 0.1 m is left alone and 0.2 m is set
    // back to 0.
    for (const float drift : {0.1f, 0.2f})
        drive->wheelsZeroXZ.push_back(
            Thing("Wheel", frame).At(drift, 0, 0).Dynamic().Weightless().Place()->Get<Body>());
    RunFrames(3);
    EXPECT_NEAR(drive->wheelsZeroXZ[0]->Position().x, 0.1f, 1e-4f);
    EXPECT_NEAR(drive->wheelsZeroXZ[1]->Position().x, 0, 1e-4f);
}
