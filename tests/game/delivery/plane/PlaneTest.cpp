/*
 * Checks how the player's plane is steered, how it moves and what its parts show. Drags of a
 * finger go through the throttle button, which turns them into a steering angle and, in free
 * flight, a pitch target that the plane's own input follows. The other tests drive the movement
 * against walls, the altitude, the control surfaces and the gauges directly. FlownPlane provides a
 * screen, a train that serves as the plane, and the throttle.
 */
#include <gtest/gtest.h>

#include "engine/core/Journal.h"
#include "engine/physics/Collider.h"
#include "game/delivery/driving/DrivingControls.h"
#include "game/delivery/plane/PlaneFlight.h"
#include "game/delivery/plane/PlaneParts.h"
#include "game/delivery/plane/PlaneThrottleButton.h"
#include "tests/support/Boards.h"
#include "tests/support/DeliveryTrain.h"

using namespace engine;
using RailcarType = TrainGameManager::RailcarType;
using FlightMode = TrainGameManager::PlaneFlightMode;

/// The player's plane and its throttle, on a screen of 1080 x 1920 pixels.
struct FlownPlane : DeliveryTrain {
    Screen screen;
    TrainContainer* plane;
    PlaneThrottleButton* throttle;

    FlownPlane() : DeliveryTrain(Edition44) {
        plane = Add({RailcarType::locomotive});
        game->mainTrain = plane;
        throttle = SceneObject::Create("Throttle")->Add<PlaneThrottleButton>();
        throttle->planeSteerTransform = SceneObject::Create("Wheel");
    }
};

TEST(Plane, DragsSteerWhileTheThrottleIsHeld) {
    FlownPlane world;
    Finger finger;
    // This drag comes before the throttle is on, so it doesn't steer and isn't made up for later.
    finger.At(200, 500).Down().MoveTo(300, 500);
    EXPECT_EQ(world.throttle->SteerAngle(), 0);

    world.throttle->SetThrottle(true);
    RunFor(0.2);
    EXPECT_EQ(world.throttle->throttle01, 1);
    // Counted from x = 300, where the finger was when the throttle went on: 100 pixels make 15
    // degrees.
    finger.MoveTo(400, 500);
    RunFor(0.5);
    EXPECT_NEAR(world.throttle->SteerAngle(), 15, 1e-3);
    // At the same rate 700 pixels would make 105 degrees; the angle stops at 35.
    finger.MoveTo(1000, 500);
    RunFor(0.5);
    EXPECT_NEAR(world.throttle->SteerAngle(), 35, 1e-3);

    TrainGameManager::Instance()->SetThrottleButtonDown(false);  // a stop takes the throttle away
    RunFor(0.5);
    EXPECT_EQ(world.throttle->throttle01, 0);
    world.throttle->SetThrottle(true);

    world.throttle->SwitchThrottle();  // its first switch turns it off
    // The finger is still down at x = 1000, but without throttle the wheel returns to the middle.
    RunFor(0.5);
    EXPECT_EQ(world.throttle->SteerAngle(), 0);
    EXPECT_EQ(world.throttle->throttle01, 0);
}

TEST(Plane, AnotherFingerThatTakesOverIsNoDrag) {
    FlownPlane world;
    Finger first(1), second(2);
    first.At(200, 500).Down();
    world.throttle->SetThrottle(true);
    // The pointer jumps from 200 to 1000 when the first finger lifts. Taken as a drag, those 800
    // pixels would turn the wheel fully; instead the second finger starts from its own place, and
    // its 100 pixels to the left give -15.
    second.At(1000, 500).Down();
    first.Up();
    RunFor(0.5);
    EXPECT_EQ(world.throttle->SteerAngle(), 0);
    second.MoveTo(900, 500);
    RunFor(0.5);
    EXPECT_NEAR(world.throttle->SteerAngle(), -15, 1e-3);
}

TEST(Plane, VerticalDragsPitchInFreeFlight) {
    FlownPlane world;
    world.game->planeFlightMode = FlightMode::FreeFlight;
    Finger finger;
    // A third of the screen's height, 640 pixels, is enough for the full pitch target of -1.
    finger.At(500, 300).Down().MoveTo(500, 300 + 1920 / 3);
    EXPECT_NEAR(world.throttle->currentPlanePitchTarget, -1, 1e-3);
    // The plane's input approaches the target gradually, hence the three seconds and the wide
    // tolerance. The target itself drops to 0 as soon as the finger lifts.
    RunFor(3);
    EXPECT_NEAR(world.plane->planePitchInput, -1, 0.05f);
    finger.Up();
    EXPECT_EQ(world.throttle->currentPlanePitchTarget, 0);
}

TEST(Plane, StopsBeforeWallsAndCrashes) {
    const auto flyAgainst = [](bool isCrash) {
        auto* wall = SceneObject::Create("Cliff");
        wall->SetPosition({0, 0, 10.5f});
        wall->SetLocalScale({20, 20, 1});
        wall->Add<BoxCollider>();
        auto* plane = SceneObject::Create("Plane");
        plane->Add<BoxCollider>()->size = {2, 2, 2};
        auto* flight = plane->Add<PlaneManualFlight>();
        flight->blockingLayers = LayerMask::All;
        flight->crashLayers = isCrash ? LayerMask::All : LayerMask::None;
        // Asks for far more than the way that is free, so a move that looked only at its end point
        // would land behind the cliff.
        flight->TryMove({0, 0, 50});
        const float reached = plane->Position().z;
        Destroy(wall);
        Destroy(plane);
        // Lets the destroyed objects go before the next flight, which uses the same places.
        RunFrames(1);
        return reached;
    };
    // The cliff's face is at 10.5 - 0.5 = 10 and the nose is 1 m before the plane's centre, so the
    // centre stops at 9, less a gap of 0.05. This flight comes first because the journal must not
    // hold a crash yet.
    EXPECT_NEAR(flyAgainst(false), 9 - 0.05f, 0.02f);
    EXPECT_FALSE(Journal::Has("Crash with: Cliff"));
    // A crash leaves the plane where it was instead of moving it up to the wall.
    EXPECT_EQ(flyAgainst(true), 0);
    EXPECT_TRUE(Journal::Has("Crash with: Cliff"));
}

TEST(Plane, SinksWithoutSpeedAndKeepsBelowItsCeiling) {
    PlayEdition(Edition44);
    auto* object = SceneObject::Create("PlaneParent");
    SceneObject::Create("Model", object);
    auto* body = object->Add<PlaneParentController>();
    body->altitude = 10;
    // Without speed, four seconds are enough to sink from 10 m to the ground, where the vertical
    // speed ends too.
    RunFor(4);
    EXPECT_EQ(body->altitude, 0);
    EXPECT_EQ(body->verticalSpeed, 0);

    FlownPlane world;
    SceneObject* unit = world.plane->railcars[0]->Host();
    auto* flying = SceneObject::Create("PlaneParent", unit)->Add<PlaneParentController>();
    flying->debugKeyboardInput = false;
    flying->maxAltitude = 100;
    flying->SetPitchInput(1);
    // With the container disabled, its own updates don't replace the speed set by hand.
    world.plane->SetEnabled(false);
    world.plane->currentSpeed = 1.5f;
    float fastest = 0;
    for (int i = 0; i < 1000; ++i) {
        RunFrames(1);
        // Only the climb in the upper part counts, where it has to be slower.
        if (flying->altitude > 82.5f) fastest = std::fmax(fastest, flying->verticalSpeed);
    }
    // Makes sure that this height was reached; otherwise fastest would still be 0 and the last
    // check would prove nothing.
    EXPECT_GT(flying->altitude, 82.5f);
    EXPECT_LE(flying->altitude, 100);
    EXPECT_LT(fastest, 20) << "the climb slows down near the ceiling";
}

TEST(Plane, SurfacesAndGaugesFollowTheAttitude) {
    FlownPlane world;
    auto* aircraft = SceneObject::Create("Aircraft");
    auto* aileron = SceneObject::Create("Aileron")->Add<ControlSurfaceAnimator>();
    aileron->aircraft = aircraft;
    aileron->surfaceType = ControlSurfaceAnimator::SurfaceType::AileronRight;
    aircraft->SetLocalAngles({0, 0, 350});
    RunFor(0.5);
    // A roll of 350 degrees is -10; the aileron takes a fifth of it, -2, which reads as 358.
    EXPECT_NEAR(aileron->Host()->LocalAngles().x, 358, 0.01f);
    // Steering is added on top of that: -2 + 30 = 28.
    aileron->AddRotation(30);
    RunFor(0.5);
    EXPECT_NEAR(aileron->Host()->LocalAngles().x, 28, 0.01f) << "steering is not limited";

    auto* gauges = SceneObject::Create("Gauges")->Add<PlaneGaugesController>();
    gauges->headingIndicator = SceneObject::Create("Heading")->Add<CustomIndicator>();
    RunFrames(3);
    EXPECT_TRUE(gauges->startUpdate);
    gauges->planeTrans->SetAngles({0, 90, 0});
    // The heading is a share of the full circle: 90 / 360 = 0.25.
    EXPECT_NEAR(gauges->CalculateHeading(), 0.25f, 1e-4);

    gauges->Host()->SetActive(false);  // as at a stop, where another plane may take the place
    gauges->planeTrans = nullptr;
    gauges->Host()->SetActive(true);
    RunFrames(2);
    EXPECT_TRUE(gauges->planeTrans);
}
