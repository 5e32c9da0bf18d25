/*
 * Checks how a finger, a mouse or a slider moves the vehicle sideways within a band, and what
 * depends on that band: glowing barriers, areas that widen it, and the turn of the nose. Input is
 * fed as events with a frame between them, the steering turns it into a target, and the physics
 * then brings the vehicle there. The target is checked within frames, the position only after
 * seconds. Most tests call Start first, since it gives the forward speed and begins the gameplay.
 */
#include <gtest/gtest.h>

#include "engine/input/Input.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/ui/Slider.h"
#include "game/vehicles/car/RearWheelDrive.h"
#include "game/vehicles/steering/RigidMoveBarrier.h"
#include "game/vehicles/steering/RigidMoveCustomArea.h"
#include "game/vehicles/steering/RigidMoveOnInput.h"
#include "game/vehicles/steering/RigidMoveUI.h"
#include "game/vehicles/triggers/RigidForcePositionAfterJump.h"
#include "tests/support/Boards.h"
#include "tests/support/Bodies.h"
#include "tests/support/SmallEconomy.h"

using namespace engine;

namespace {

// Holds a vehicle without gravity or drag and with its own script disabled, so that what moves it
// in a test is the given speed and the steering. The frame at the end of SetUp lets the new
// steering component start before a test uses it.
class Steering : public testing::Test {
protected:
    void SetUp() override {
        SmallEconomy().Open();
        car = SmallEconomy::Roster().CarScript();
        car->rigid->useGravity = false;
        car->rigid->drag = 0;
        car->SetEnabled(false);
        steering = car->Host()->Add<RigidMoveOnInput>();
        RunFrames(1);
    }
    void Start(float speed = 30) {
        car->rigid->SetVelocity({0, 0, speed});
        steering->GameplayStart();
    }
    // Press and move lie in separate frames, so the press is taken as the origin before the finger
    // moves. The finger stays down afterwards; a test that needs a fresh drag has to release it.
    static void Drag(float pixels) {
        Input::Feed(InputEvent::Press(0, {540, 500}));
        RunFrames(1);
        Input::Feed(InputEvent::Move(0, {540 + pixels, 500}));
        RunFrames(1);
    }

    RearWheelDrive* car = nullptr;
    RigidMoveOnInput* steering = nullptr;
};

TEST_F(Steering, DragSetsThePlaceInTheBand) {
    Start();
    // 108 pixels lead to 2.5 and 216 to 5, the edge of the band, where 500 pixels end as well. The
    // last drag gives -5 although the target before it was 5, so a drag counts from its own press
    // and not from the old target.
    for (const auto& [pixels, target] : {std::pair(108.0f, 2.5f), {216.0f, 5.0f}, {500.0f, 5.0f}, {-216.0f, -5.0f}}) {
        Drag(pixels);
        EXPECT_NEAR(steering->moveTarget, target, 0.01f);
        Input::Feed(InputEvent::Release(0));
        RunFrames(1);
    }
    RunFor(3);
    EXPECT_NEAR(car->Position().x, -5, 0.1f);
    EXPECT_TRUE(steering->IsEnabled());
}

/// An air current leads the vehicle up and down alone.
TEST_F(Steering, FingerLeadsAsideInAnAirCurrent) {
    auto* current = SceneObject::Create("Air current")->Add<RigidForcePositionAfterJump>();
    current->rwd = car;
    // The curve climbs from 0 to 20 over 200 metres. Three seconds at 30 bring the vehicle to
    // about 90, which is enough to pass the height of 5 checked below.
    current->forcePosY = Curve::Flat({{0, 0}, {200, 20}});
    RunFrames(1);
    Start();
    Drag(108);
    current->EnableForce();
    RunFor(3);
    EXPECT_NEAR(car->Position().x, 2.5f, 0.1f);
    EXPECT_GT(car->Position().y, 5);
}

/// On a slow machine both lie in one frame.
TEST_F(Steering, ClickThatFollowsAnotherAtOnceSteers) {
    Start();
    Input::Feed(InputEvent::MousePress(MouseButton::Left, {540, 500}));
    RunFrames(1);
    // Release and new press arrive before the same frame, so the button is down in both frames and
    // a mere comparison of states would miss the new click. The move of 108 pixels must still
    // count from the second press.
    Input::Feed(InputEvent::MouseRelease(MouseButton::Left));
    Input::Feed(InputEvent::MousePress(MouseButton::Left, {540, 500}));
    RunFrames(1);
    Input::Feed(InputEvent::MouseMove({648, 500}));
    RunFrames(1);
    EXPECT_NEAR(steering->moveTarget, 2.5f, 0.01f);
}

TEST_F(Steering, NoseTurnsIntoTheMovementAndComesBack) {
    Start();
    Drag(200);
    RunFrames(10);
    // The difference to 0 gives a signed angle, so a slight turn to the left does not read as
    // nearly 360.
    const auto turn = [&] { return AngleDifference(0, car->rigid->Rotation().Angles().y); };
    EXPECT_GT(turn(), 2);
    EXPECT_LE(turn(), 15);
    // By now the vehicle has reached its target, and without sideways movement the nose points
    // ahead again.
    RunFor(3);
    EXPECT_NEAR(turn(), 0, 0.2f);
}

TEST_F(Steering, NobodyStaysOnTheNose) {
    steering->rotateInAir = steering->useAxisZ = steering->fallsOnWheels = true;
    steering->forceAngularVelocityToZero = false;
    car->allWheelsInAir = true;
    Start();
    // At 88 degrees the nose points almost straight down and Forward().y is close to -1. A value
    // under 0.6 means that less than about 37 degrees are left.
    car->rigid->TurnTo(Quaternion::Euler({88, 0, 0}));
    RunFor(1);
    EXPECT_LT(std::fabs(car->Host()->Forward().y), 0.6f);
}

TEST_F(Steering, BarriersGlowAsTheVehicleComesNear) {
    const auto place = [](float x) {
        SceneObject* barrier = Thing("Barrier").At(x, 0, 0).Place();
        SceneObject::Create("Glow", barrier)->Add<SpriteRenderer>();
        return barrier;
    };
    auto* barriers = Placed<RigidMoveBarrier>(SceneObject::Create("Barriers"), [&](RigidMoveBarrier& barriers) {
        barriers.leftBarrier = place(-5);
        barriers.rightBarrier = place(5);
    });
    // 2.5 is half of the way from the middle to the right barrier at 5, hence an alpha of 0.5. The
    // left barrier lies on the other side and stays dark.
    car->rigid->SetPosition({2.5f, 0, 0});
    RunFrames(2);
    EXPECT_EQ(barriers->leftBarrier->Below<SpriteRenderer>()->color.a, 0);
    EXPECT_NEAR(barriers->rightBarrier->Below<SpriteRenderer>()->color.a, 0.5f, 0.01f);
    car->braking = true;
    RunFrames(1);
    EXPECT_FALSE(barriers->rightBarrier->IsActive());
}

TEST_F(Steering, EndsInBrakingWhenTheVehicleLiesStill) {
    // A speed of 0.4 alone does not end the steering, as the vehicle may be slow before its jump.
    // Only together with afterJump does it switch itself off and set braking.
    Start(0.4f);
    RunFrames(1);
    EXPECT_TRUE(steering->IsEnabled());
    car->afterJump = true;
    RunFrames(1);
    EXPECT_FALSE(steering->IsEnabled());
    EXPECT_TRUE(car->braking);
}

TEST_F(Steering, BandWidensAlongAnArea) {
    const auto place = [](float start, float end) {
        return Placed<RigidMoveCustomArea>(SceneObject::Create("Area"), [&](RigidMoveCustomArea& area) {
            area.startRangeArea = Thing("Start").At(0, 0, start).Place();
            area.endRangeArea = Thing("End").At(0, 0, end).Place();
        });
    };
    place(100, 200);
    RunFrames(1);
    car->rigid->SetPosition({0, 0, 150});
    RunFrames(2);
    // The middle of the area gives 7, halfway between the usual 5 and the 9 at its end. Past the
    // end the width of 9 remains, though the area is no longer active.
    EXPECT_NEAR(steering->moveRangeMinMax, 7, 0.1f);
    EXPECT_TRUE(RigidMoveCustomArea::IsActive);
    car->rigid->SetPosition({0, 0, 201});
    RunFrames(2);
    EXPECT_EQ(steering->moveRangeMinMax, 9);
    EXPECT_FALSE(RigidMoveCustomArea::IsActive);

    // Start and end are the same place, so there is no share of the way to compute. At 300 the old
    // width stays, and beyond it the end value of 4 applies at once.
    place(300, 300)->endMoveRangeMinMax = 4;
    RunFrames(1);
    car->rigid->SetPosition({0, 0, 300});
    RunFrames(2);
    EXPECT_EQ(steering->moveRangeMinMax, 9) << "there is no way between";
    car->rigid->SetPosition({0, 0, 301});
    RunFrames(2);
    EXPECT_EQ(steering->moveRangeMinMax, 4);
}

TEST_F(Steering, NothingBreaksWithoutABand) {
    Start();
    // These values are divisors of the drag, the turn and the barrier glow. With all three at 0, a
    // careless division gives NaN or infinity, which would then spread to the position.
    steering->moveRangeMinMax = steering->rotateRangeMinMin = steering->viewportPercentToMaxPos = 0;
    bool isSane = true;
    RigidMoveOnInput::OnTargetAndCurrentFactorEvent.Subscribe(
        [&](float target, float current, float turn) { isSane = isSane && std::isfinite(target + current + turn); });
    auto* barriers = Placed<RigidMoveBarrier>(SceneObject::Create("Barriers"), [](RigidMoveBarrier& barriers) {
        barriers.leftBarrier = SceneObject::Create("Left");
        barriers.rightBarrier = SceneObject::Create("Right");
    });
    // A drag of 0 tries 0 divided by 0, and one of 100 tries a number divided by 0.
    Drag(0);
    Drag(100);
    RunFor(0.5);
    EXPECT_TRUE(isSane);
    EXPECT_TRUE(barriers->leftBarrier->IsActive());
    EXPECT_TRUE(std::isfinite(barriers->barrierColor.a));
    EXPECT_TRUE(std::isfinite(car->rigid->Position().x));
}

TEST_F(Steering, FirstMoveOfTheSliderStartsTheRun) {
    Screen screen;
    auto* slider = Element("Slider", screen).With<Slider>();
    auto* ui = Placed<RigidMoveUI>(SceneObject::Create("Steering"), [&](RigidMoveUI& ui) {
        ui.slider = slider;
        ui.startGameOnFirstClick = true;
    });
    ui->Init(steering);
    EXPECT_FALSE(GameManager::inGameplay);
    // Half of the slider in a band of 5 gives 2.5, and the same change starts the gameplay.
    slider->SetValue(0.5f);
    EXPECT_TRUE(GameManager::inGameplay);
    EXPECT_FLOAT_EQ(steering->sliderMoveTarget, 2.5f);
    steering->moveRangeMinMax = 9;
    // With an area active the target has to follow the band although the slider is not touched:
    // 0.5 of 9 is 4.5.
    RigidMoveCustomArea::IsActive = true;
    RunFrames(1);
    EXPECT_FLOAT_EQ(steering->sliderMoveTarget, 4.5f);
}

}  // namespace
