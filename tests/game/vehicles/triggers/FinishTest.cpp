/*
 * Checks when a finish volume counts as reached, what it does to the vehicle or rider inside, and
 * who owns the result. IsDone and FinishWorldPos are static, so they are shared by all finishes
 * and have to follow the newest one. Most tests put a body into the volume, run a couple of frames
 * so that the contact is noticed, and then read the static state.
 */
#include <gtest/gtest.h>

#include "engine/input/Input.h"
#include "game/characters/ragdoll/RagdollController.h"
#include "game/core/flow/GameManager.h"
#include "game/vehicles/car_2d/CarController.h"
#include "game/vehicles/triggers/FinishCarStabiliser.h"
#include "game/vehicles/triggers/FinishTrigger.h"
#include "tests/support/Boards.h"
#include "tests/support/Edition.h"
#include "tests/support/PlayerCar.h"
#include "tests/support/StartedRun.h"

using namespace engine;

namespace {

// The box is 10 m long and centred on z, so it reaches from z - 5 to z + 5. A finish at 100 is
// therefore well clear of a car at the origin.
template <class Settings>
FinishTrigger* PlaceFinish(float z, Settings settings) {
    return Placed<FinishTrigger>(Thing("Finish").At(0, 0, z).Box(10, 10, 10).Trigger().Place(), settings);
}

class Finish : public testing::Test {
protected:
    void SetUp() override { PlayEdition(Edition01); }
};

TEST_F(Finish, HoldsWhileTheVehicleIsInside) {
    for (const bool ignoresExit : {false, true}) {
        // Each pass has its own place, since nothing in the loop removes the finish of the pass
        // before.
        const float z = ignoresExit ? 200 : 100;
        PlaceFinish(z, [&](FinishTrigger& finish) { finish.ignoreExitTrigger = ignoresExit; });
        // A dynamic body that is no vehicle lies in the volume from the start, and IsDone must
        // still be false two frames later.
        Thing("Crate").At(0, 0, z).Box(1, 1, 1).Dynamic().Place();
        PlayerCar car;
        RunFrames(2);
        EXPECT_FALSE(FinishTrigger::IsDone);
        car.body->SetPosition({0, 0, z});
        RunFrames(2);
        EXPECT_TRUE(FinishTrigger::IsDone);
        car.body->SetPosition({0, 0, 0});
        RunFrames(2);
        // Leaving takes the result back, unless the finish is told to ignore exits.
        EXPECT_EQ(FinishTrigger::IsDone, ignoresExit);
    }
}

// No vehicle exists here. The hip of the ragdoll, which starts inside the volume, is enough to
// finish, and it is the hip's body that becomes kinematic.
TEST_F(Finish, StopsTheRider) {
    PlaceFinish(0, [](FinishTrigger& finish) { finish.disableCarRigidOnTrigger = true; });
    SceneObject* rider = SceneObject::Create("Rider");
    Body* hip = Thing("Hip", rider).Ball(0.2f).Dynamic().Place()->Get<Body>();
    rider->Add<RagdollController>()->ragdollMainRigid = hip;
    RunFrames(2);
    EXPECT_TRUE(hip->kinematic);
    EXPECT_TRUE(FinishTrigger::IsDone);
}

TEST(FinishZone, ThatStopsTheVehicleEndsTheRun) {
    StartedRun run;
    PlaceFinish(30, [](FinishTrigger& finish) { finish.disableCarRigidOnTrigger = true; });
    EXPECT_TRUE(run.DriveToTheEnd(20));
    EXPECT_TRUE(FinishTrigger::IsDone);
    // The far face of the volume is at 30 + 5 = 35, so the vehicle may come at most 5 m beyond it
    // before it is held.
    EXPECT_LT(run.body->Position().z, 40);
}

// During a level change the old finish can be destroyed after the new one is already in use. Its
// end must not clear the static result or the position, while the end of the newest one resets
// both.
TEST_F(Finish, BelongsToTheNewestLevel) {
    FinishTrigger* old = PlaceFinish(100, [](FinishTrigger&) {});
    FinishTrigger* now = PlaceFinish(200, [](FinishTrigger&) {});
    // Marks the finish as done directly, without a vehicle.
    now->SetDone(nullptr);
    Destroy(old->Host());
    RunFrames(1);
    EXPECT_TRUE(FinishTrigger::IsDone);
    EXPECT_EQ(FinishTrigger::FinishWorldPos(), Vector3(0, 0, 200));
    Destroy(now->Host());
    RunFrames(1);
    EXPECT_FALSE(FinishTrigger::IsDone);
    EXPECT_EQ(FinishTrigger::FinishWorldPos(), Vector3());
}

TEST_F(Finish, PinsTheCarOfA2DLevelOnceTheScreenIsLetGo) {
    SceneObject::Create("Game")->Add<GameManager>()->SetEnabled(false);
    SceneObject* zone = SceneObject::Create("Finish");
    zone->Add<BoxCollider2D>()->isTrigger = true;
    Placed<FinishTrigger>(zone, [](FinishTrigger& finish) { finish.disableCarRigidOnTrigger = true; });
    SceneObject* object = SceneObject::Create("Car");
    object->layer = CarController::CarLayerValue();
    object->Add<BoxCollider2D>();
    auto* body = object->Add<Body2D>();
    object->Add<CarController>()->carRigid = body;
    // Without gravity any change of the velocity comes from the finish.
    body->gravityScale = 0;
    body->SetVelocity({5, -3});
    // The finger stays down from before the car is caught until the release further below.
    Input::Feed(InputEvent::Press(0, {500, 500}));
    RunFrames(2);
    // On entry the speed falls to a tenth in both directions: 5 becomes 0.5 and -3 becomes -0.3.
    EXPECT_EQ(body->Velocity(), Vector2(0.5f, -0.3f));
    RunFor(1);
    // A second later the body is still dynamic because the screen is still pressed. It turns
    // static only after the release.
    EXPECT_EQ(body->type, Body2D::Type::Dynamic);
    Input::Feed(InputEvent::Release(0));
    RunFor(2);
    EXPECT_EQ(body->type, Body2D::Type::Static);
}

TEST_F(Finish, IsNotReachedByAPartThatFliesAheadOfThe2DCar) {
    SceneObject* zone = SceneObject::Create("Finish");
    zone->Add<BoxCollider2D>()->isTrigger = true;
    Placed<FinishTrigger>(zone, [](FinishTrigger&) {});
    SceneObject* car = SceneObject::Create("Car");
    // The car itself waits 50 m off, so only the pieces can touch the zone.
    car->SetPosition({-50, 0});
    car->layer = CarController::CarLayerValue();
    car->Add<CarController>();
    // Puts a child of the car into the zone at the world origin and gives the contact two frames
    // to arrive. The two calls differ in the layer alone, and the layer decides whether a piece
    // counts as the car.
    const auto fly = [&](const char* name, int layer) {
        SceneObject* piece = SceneObject::Create(name, car);
        piece->layer = layer;
        piece->SetPosition({});
        piece->Add<BoxCollider2D>();
        piece->Add<Body2D>()->gravityScale = 0;
        RunFrames(2);
    };
    fly("Bumper", Layers::Number("carPart2D"));
    EXPECT_FALSE(FinishTrigger::IsDone);
    fly("Wheel", CarController::CarLayerValue());
    EXPECT_TRUE(FinishTrigger::IsDone);
}

TEST_F(Finish, StabiliserBringsTheVehicleToTheMiddleAtAnyFrameRate) {
    Thing("Zone").Box(10, 10, 10).Trigger().Place()->Add<FinishCarStabiliser>();
    // Both passes run the same 0.2 s, once as 10 frames of 0.02 s and once as 40 of 0.005 s. The
    // car has to be about equally far along in both, from x = 3 to about 1, which a fixed share
    // per frame would not give.
    for (const int framesInAStep : {1, 4}) {
        PlayerCar car({3, 0, 0});
        car.body->SetRotation(Quaternion::Euler(10, 40, 0));
        RunFrames(10 * framesInAStep, 0.02 / framesInAStep);
        EXPECT_NEAR(car.body->Position().x, 1, 0.2f);
        RunFor(3);
        EXPECT_NEAR(car.body->Position().x, 0, 0.01f);
        // The yaw of 40 degrees is turned away while the pitch of 10 is kept.
        EXPECT_LT(AngleBetween(car.body->Rotation(), Quaternion::Euler(10, 0, 0)), 1);
        // Clears the zone before the next pass places its own car there.
        car.body->SetPosition({500, 0, 0});
    }
}

}  // namespace
