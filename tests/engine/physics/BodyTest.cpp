/*
 * Checks how bodies move: drag, forces, spin, teleports, sleep, fast flight, parents and the
 * picture between two steps. Tests place bodies, set speeds or forces, run frames and compare the
 * result with figures worked out for a step of 0.02 seconds. Setters take effect on the body at
 * once or wait for the next step, and several tests check just that difference, so the number of
 * frames between two calls matters.
 */
#include <gtest/gtest.h>

#include "engine/physics/ConstantForce.h"
#include "engine/physics/Physics.h"
#include "tests/support/Bodies.h"
#include "tests/support/Frames.h"

using namespace engine;

namespace {
// Without weight a crate moves only by what the test does to it, so speeds can be compared with
// exact figures.
Body* Crate(float x, float y, float z) {
    return Thing("Crate").At(x, y, z).Box(1, 1, 1).Dynamic().Weightless().Place()->Get<Body>();
}
struct EnterCounter : Component {
    int enters = 0, exits = 0;
    void OnTriggerEnter(Collider&) override { ++enters; }
    void OnTriggerExit(Collider&) override { ++exits; }
};
}  // namespace

TEST(Bodies, DragMayExceedOneAndNeverReverses) {
    Body* body = Crate(0, 0, 0);
    body->drag = 10;
    // One step keeps 1 - 10 * 0.02 = 0.8 of the speed, so 10 becomes 8. With a drag of 60 the
    // factor would be -0.2, and it has to stop at 0 instead of turning the body round.
    body->SetVelocity({10, 0, 0});
    RunFrames(1);
    EXPECT_FLOAT_EQ(body->Velocity().x, 8);
    body->drag = 60;
    RunFrames(1);
    EXPECT_EQ(body->Velocity().x, 0);
}

TEST(Bodies, ForcesCountByTheirMode) {
    struct Case {
        ForceMode mode;
        float speed;
    };
    // With mass 2 and a step of 0.02, a push of 10 gives 10 / 2 * 0.02 = 0.1 as a force, 10 * 0.02
    // = 0.2 as an acceleration, 10 / 2 = 5 as an impulse and 10 as a change of velocity.
    for (const Case& test : {Case{ForceMode::Force, 0.1f},
                             {ForceMode::Acceleration, 0.2f},
                             {ForceMode::Impulse, 5},
                             {ForceMode::VelocityChange, 10}}) {
        Body* body = Crate(0, 0, 0);
        body->mass = 2;
        RunFrames(1);
        body->AddForce({10, 0, 0}, test.mode);
        RunFrames(2);  // used up by the first step
        EXPECT_NEAR(body->Velocity().x, test.speed, 1e-5f);
        // The next crate starts at the same place and would otherwise collide with this one.
        body->Host()->SetActive(false);
    }
}

TEST(Bodies, AConstantForceFollowsItsBody) {
    Body* body = Crate(0, 0, 0);
    body->mass = 10;
    body->SetRotation(Quaternion::Euler(0, 90, 0));
    auto* push = body->Host()->Add<ConstantForce>();
    push->force = {0, 50, 0};
    // This force turns with the body: after 90 degrees about y its z points along world x, and 100
    // / 10 for one second gives 10. The other force stays in world axes and gives 50 / 10 = 5
    // upwards.
    push->relativeForce = {0, 0, 100};
    RunFor(1);
    EXPECT_NEAR(body->Velocity().x, 10, 0.01f);
    EXPECT_NEAR(body->Velocity().y, 5, 0.01f);
    EXPECT_NEAR(body->Velocity().z, 0, 0.01f);
}

TEST(Bodies, AnExplosionPushesLessWithTheDistance) {
    // The push falls off in a straight line to 0 at the radius of 10. At full strength it gives
    // 1000 * 0.02 = 20, so distance 2 leaves 0.8 of it, 16, and distance 8 leaves 0.2, 4. The
    // third crate is 11 away.
    Body *near = Crate(2, 0, 0), *far = Crate(0, 0, 8), *outside = Crate(-11, 0, 0);
    for (Body* body : {near, far, outside}) body->AddExplosion(1000, {0, 0, 0}, 10);
    RunFrames(1);
    EXPECT_NEAR(near->Velocity().x, 16, 0.01f);
    EXPECT_NEAR(far->Velocity().z, 4, 0.01f);
    EXPECT_EQ(outside->Velocity().x, 0);
}

TEST(Bodies, SpinIsCappedAndFrozenAxesStandStill) {
    Body* body = Crate(0, 0, 0);
    body->SetSpin({0, 0, 100});
    RunFrames(1);
    EXPECT_NEAR(body->Spin().z, 7, 0.01f);
    body->frozen = Freeze::RotationZ | Freeze::PositionX;
    body->SetVelocity({3, 4, 0});
    RunFrames(1);
    EXPECT_EQ(body->Spin().z, 0);
    EXPECT_EQ(body->Velocity().x, 0);
    EXPECT_EQ(body->Velocity().y, 4);
}

TEST(Bodies, MoveToPushesAndATeleportDoesNot) {
    SceneObject* pusher = Thing("Pusher").Box(1, 1, 1).Kinematic().Place();
    Body* crate = Crate(0, 0, 1.2f);
    RunFrames(1);
    // Each call replaces the target before it, and the object stays where it is until the step, so
    // only 0.3 counts.
    for (const float z : {5.0f, 3.0f, 0.3f}) pusher->Get<Body>()->MoveTo({0, 0, z});
    EXPECT_EQ(pusher->Position().z, 0);
    RunFrames(1);
    EXPECT_FLOAT_EQ(pusher->Position().z, 0.3f);
    // Covering 0.3 within one step is a speed of 15, and the crate in the way is struck with it.
    // The pusher still reports a velocity of 0.
    EXPECT_GT(crate->Velocity().z, 10);
    EXPECT_EQ(pusher->Get<Body>()->Velocity().z, 0);

    pusher->SetPosition({10, 0, 0});
    Body* other = Crate(10, 0, 1.2f);
    RunFrames(1);
    // The same 0.3 as a teleport carries no speed. The crate may be pressed out of the overlap but
    // is not thrown.
    pusher->SetPosition({10, 0, 0.3f});
    RunFrames(1);
    EXPECT_LT(other->Velocity().z, 1);
}

TEST(Bodies, ADynamicBodyKeepsItsVelocityWhenItIsMoved) {
    Body* body = Crate(0, 0, 0);
    body->SetVelocity({0, 0, 5});
    // For a dynamic body the move is a jump that leaves its velocity alone, so the step adds 5 *
    // 0.02 = 0.1 along z.
    body->MoveTo({0, 10, 0});
    RunFrames(1);
    EXPECT_EQ(body->Position(), Vector3(0, 10, 0.1f));
    body->SetPosition({0, 20, 0});
    RunFrames(1);
    EXPECT_EQ(body->Position(), Vector3(0, 20, 0.1f));
}

TEST(Bodies, AKinematicBodyHasNoVelocityAndStartsAtRest) {
    Body* body = Crate(0, 0, 0);
    body->SetVelocity({0, 0, 5});
    body->kinematic = true;
    EXPECT_EQ(body->Velocity(), Vector3());
    // A velocity set while the body is kinematic is dropped. Neither this 7 nor the 5 from before
    // may return when the body is freed.
    body->SetVelocity({0, 0, 7});
    body->kinematic = false;
    EXPECT_EQ(body->Velocity(), Vector3());
    body->SetVelocity({0, 0, 3});
    RunFrames(1);
    EXPECT_EQ(body->Velocity(), Vector3(0, 0, 3));
}

TEST(Bodies, AFastBodyNeitherPassesAThinWallNorMissesAThinVolume) {
    Thing("Volume").At(0, 0, 20).Box(10, 10, 0.1f).Trigger().Place();
    Thing("Wall").At(0, 0, 40).Box(10, 10, 0.1f).Place();
    Body* body = Crate(0, 0, 0.3f);
    auto* counter = body->Host()->Add<EnterCounter>();
    // At this speed a step covers 4 units, while the volume and the wall are 0.1 thick, so testing
    // only the places where steps end would not be enough.
    body->SetVelocity({0, 0, 200});
    RunFor(1);
    EXPECT_LT(body->Position().z, 40);
    EXPECT_EQ(counter->enters, 1);
    EXPECT_EQ(counter->exits, 1);
}

TEST(Bodies, AFastBodyWithALowCentreGlidesOverRisingGround) {
    Thing("Road").At(0, -0.5f, 0).Box(20, 1, 40).Place();
    Thing("Rise").At(0, 1, 40).Turned(-5, 0, 0).Box(20, 1, 44).Place();
    Body* body = Thing("Sledge").At(0, 0.5f, -10).Box(2, 1, 4).Dynamic(1000).Place()->Get<Body>();
    body->centreOfMass = Vector3(0, -0.4f, 0);
    body->SetVelocity({0, 0, 40});
    RunFor(1);
    // Unhindered, the sledge would go from -10 to 30 in this second. Passing 20 shows that the
    // start of the rise did not stop it.
    EXPECT_GT(body->Position().z, 20);
}

TEST(Bodies, AFastBodyIsNotHeldByItsLoad) {
    SceneObject* truck = Thing("Truck").Dynamic(1000).Weightless().Place();
    for (const float side : {-1.0f, 1.0f}) Thing("Side", truck).At(side, 0, 0).Box(0.2f, 1, 4).Place();
    Body* load = Crate(0, 0, 0.5f);
    truck->Get<Body>()->SetVelocity({0, 0, 50});
    // The sides leave a gap of 1.8 for a load 1 wide, so nothing touches. The truck covers 50 *
    // 0.4 = 20 and the load reaches 0.5 + 49 * 0.4 = 20.1.
    load->SetVelocity({0, 0, 49});
    RunFor(0.4f);
    EXPECT_NEAR(truck->Position().z, 20, 0.01f);
    EXPECT_NEAR(load->Position().z, 20.1f, 0.01f);
}

TEST(Bodies, WhatLiesBelowASimulatedBodyKeepsItsPlaceAndBelowAMovedObjectGoesAlong) {
    SceneObject* vehicle = Thing("Vehicle").Box(1, 1, 1).Dynamic().Weightless().Place();
    // A dynamic child is simulated by itself and does not follow its parent's steps, while the
    // kinematic rider does. The rider sits on the axis of the spin, so turning does not change its
    // z.
    SceneObject* cargo = Thing("Cargo", vehicle).At(0, 3, 0).Box(1, 1, 1).Dynamic().Weightless().Place();
    SceneObject* rider = Thing("Rider", vehicle).At(0, -3, 0).Box(1, 1, 1).Kinematic().Place();
    vehicle->Get<Body>()->SetVelocity({0, 0, 10});
    vehicle->Get<Body>()->SetSpin({0, 2, 0});
    RunFor(1);
    EXPECT_NEAR(vehicle->Position().z, 10, 0.01f);
    EXPECT_EQ(cargo->Position(), Vector3(0, 3, 0));
    EXPECT_NEAR(rider->Position().z, 10, 0.01f);
    // The ray shows that the rider's shape has gone along as well as its object.
    EXPECT_TRUE(Physics::Ray({0, -10, rider->Position().z}, Vector3::Up));

    // Moving the object by hand takes everything below it along, the simulated cargo included.
    vehicle->SetPosition(vehicle->Position() + Vector3(50, 0, 0));
    RunFrames(1);
    EXPECT_NEAR(cargo->Position().x, 50, 0.01f);
}

TEST(Bodies, AHiddenBodyComesBackAtRestWhereItsObjectIs) {
    Body* body = Crate(0, 0, 0);
    body->SetVelocity({0, 0, 10});
    RunFrames(1);
    body->Host()->SetActive(false);
    body->Host()->SetPosition({5, 0, 0});
    RunFrames(3);
    body->Host()->SetActive(true);
    RunFrames(3);
    EXPECT_EQ(body->Position(), Vector3(5, 0, 0));
}

TEST(Bodies, ATurnedFrameBelowABodyTurnsItsShapesAndNotItsMass) {
    SceneObject* body = Thing("Body").Dynamic(10).Weightless().Place();
    SceneObject* frame = Thing("Frame", body).Place();
    Thing("Shape", frame).Box(1, 1, 4).Place();
    // Spin and rotation are put back after each reading, so both measurements start from the same
    // state and only the turned frame differs.
    const auto spinAfterTorque = [&] {
        body->Get<Body>()->AddTorque({10, 0, 0}, ForceMode::Impulse);
        RunFrames(1);
        const float spin = body->Get<Body>()->Spin().x;
        body->Get<Body>()->SetSpin({});
        body->SetRotation({});
        return spin;
    };
    const float before = spinAfterTorque();
    EXPECT_TRUE(Physics::Ray({0, 5, 1.8f}, Vector3::Down));
    frame->SetLocalAngles({0, 90, 0});
    EXPECT_FALSE(Physics::Ray({0, 5, 1.8f}, Vector3::Down));
    EXPECT_TRUE(Physics::Ray({1.8f, 5, 0}, Vector3::Down));
    // A uniform box of this shape resists turning about x far less once its long side lies along
    // x: 10 * 2 / 12 instead of 10 * 17 / 12. A mass worked out anew would show as a much faster
    // spin.
    EXPECT_NEAR(spinAfterTorque(), before, 1e-4f);
}

TEST(Bodies, ASleeperWakesWhenItsGroundIsTakenAway) {
    SceneObject* ground = Ground();
    SceneObject* crate = Thing("Crate").At(0, 0.5f, 0).Box(1, 1, 1).Dynamic().Place();
    RunFor(4);
    // The rest of the test means nothing unless the crate sleeps, so it stops here otherwise.
    ASSERT_TRUE(crate->Get<Body>()->IsSleeping());
    ground->SetActive(false);
    RunFor(1);
    EXPECT_LT(crate->Position().y, -3);
}

TEST(Bodies, APictureBetweenTwoStepsShowsTheBodyInBetween) {
    Physics::showsBetweenSteps = true;
    Body* body = Crate(0, 0, 0);
    body->interpolation = Interpolation::Interpolate;
    body->SetVelocity({0, 0, 50});
    // Two steps at speed 50 bring the body to 2. The next 0.005 seconds complete no step and lie a
    // quarter of the way between the last two places, so the picture shows 1 + 0.25.
    RunFrames(2, 0.02);
    RunFrames(1, 0.005);
    EXPECT_NEAR(body->Host()->Position().z, 1.25f, 0.001f);
    EXPECT_NEAR(body->Position().z, 2, 0.001f);
    // The body at 2 reaches to 2.5 and is hit at 2.4. The shown crate ends at 1.75, so queries go
    // by the simulated place.
    EXPECT_TRUE(Physics::Ray({0, 5, 2.4f}, Vector3::Down));

    // A jump is shown at once and not blended from the old place. The frames of 0.005, 0.005 and
    // 0.01 then add up to one more step.
    body->SetPosition({5, 0, 0});
    RunFrames(1, 0.005);
    EXPECT_EQ(body->Host()->Position(), Vector3(5, 0, 0));
    RunFrames(1, 0.01);
    EXPECT_NEAR(body->Position().z, 1, 0.001f);
}

TEST(Bodies, APictureBetweenTwoStepsShowsARiderOnItsVehicle) {
    Physics::showsBetweenSteps = true;
    Body* vehicle = Crate(0, 0, 0);
    vehicle->SetVelocity({0, 0, 50});
    Body* rider = SceneObject::Create("Rider", vehicle->Host())->Add<Body>();
    rider->kinematic = true;
    vehicle->interpolation = rider->interpolation = Interpolation::Interpolate;
    // Frames of 0.015 against steps of 0.02 put each picture at a changing point between steps,
    // and some frames bring no step. Rider and vehicle must be blended alike in all of them.
    for (int i = 0; i < 12; ++i) {
        RunFrames(1, 0.015);
        EXPECT_EQ(rider->Host()->Position(), vehicle->Host()->Position()) << i;
    }
}
