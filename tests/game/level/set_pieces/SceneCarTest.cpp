/*
 * Drives a scene car by setting its speed and its braking flag directly, and checks the wheels and
 * the brake lamp after one frame. The car remembers what it did in the frame before, so the drive
 * calls form one sequence and can't be reordered. The last part hands over tuning values and reads
 * them back from a wheel.
 */
#include <gtest/gtest.h>

#include "engine/render/MeshRenderer.h"
#include "game/level/set_pieces/SceneCar.h"
#include "game/vehicles/hud/Speedometer.h"
#include "tests/support/Boards.h"
#include "tests/support/Bodies.h"

using namespace engine;

TEST(SceneCar, BrakesWhenTold) {
    Ground();
    const PlacedCar placed = Car().At(0, 0.5f, 0).Place();
    auto* shown = placed.object->Add<MeshRenderer>();
    auto* lamp = Make<Material>();
    lamp->SetColor("_Color", Color::Black);
    shown->SetMaterial(lamp);
    auto* car = Placed<SceneCar>(placed.object, [&](SceneCar& one) {
        one.stopMatRend = shown;
        one.currentAngle = 5;
        one.wheelShape = SceneObject::Create("Rim");
    });
    const auto drive = [&](float speed, bool brakes) {
        placed.body->SetVelocity({0, 0, speed});
        car->forceBraking = brakes;
        RunFrames(1);
    };
    // Wheel 0 stands for the steered pair and wheel 2 for the other; the two differ in the first
    // braking frame.
    const auto torques = [&] { return std::pair(placed.wheels[0]->brakeTorque, placed.wheels[2]->brakeTorque); };
    // Reads the renderer's own material, as the lamp's colour is changed there.
    const auto lampColor = [&] { return shown->OwnMaterial()->GetColor("_Color"); };

    drive(10, false);
    EXPECT_NEAR(car->currentForwardSpeed, 10, 0.5f);
    EXPECT_EQ(torques(), std::pair(0.0f, 0.0f));
    EXPECT_EQ(placed.wheels[0]->steerAngle, 5);
    EXPECT_EQ(placed.wheels[2]->steerAngle, 0);
    EXPECT_NEAR(placed.wheels[0]->Host()->Child(0)->Position().y, placed.wheels[0]->VisiblePose().position.y, 0.01f);

    drive(10, true);
    // The first frame of braking reaches wheel 2 only. Wheel 0 follows in the next frame, even
    // though the flag is off again by then.
    EXPECT_EQ(torques(), std::pair(0.0f, 300.0f));
    EXPECT_EQ(lampColor(), Color::Red);
    drive(10, false);  // the lamp stays lit, and all wheels brake
    EXPECT_EQ(torques(), std::pair(300.0f, 300.0f));
    EXPECT_EQ(lampColor(), Color::Red);
    // Rolling backwards puts the lamp out, but the brakes hold for this frame and let go in the
    // next.
    drive(-5, true);
    EXPECT_EQ(torques(), std::pair(300.0f, 300.0f));
    EXPECT_EQ(lampColor(), Color::Black);
    drive(-5, false);
    EXPECT_EQ(torques(), std::pair(0.0f, 0.0f));

    CarParameterManager::CarParameters tuning;
    tuning.frictionSlip = 0.7f;
    tuning.frictionValue = 2;
    car->SetParameters(tuning);
    EXPECT_EQ(placed.wheels[3]->forwardGrip.peakSlip, 0.7f);
    EXPECT_EQ(placed.wheels[3]->forwardGrip.peak, 2);
    // Neither tuning value is 0.75, so the slide grip is not taken from them.
    EXPECT_EQ(placed.wheels[3]->forwardGrip.slide, 0.75f);
}
