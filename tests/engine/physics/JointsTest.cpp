/*
 * Builds small scenes of boxes tied by joints, lets simulated time pass and checks where the
 * bodies end up. Bodies are placed first, then a joint is added to one of them and pointed at the
 * other, or at a fixed point when no body is given. Expected values come from statics or from the
 * joint's limits, so tolerances leave room for solver error.
 */
#include <gtest/gtest.h>

#include "engine/physics/Joints.h"
#include "tests/support/Bodies.h"
#include "tests/support/Frames.h"

using namespace engine;

TEST(Joints, ASpringHoldsItsBodyAlsoWhenItIsStiff) {
    for (const float stiffness : {100.0f, 100000.0f}) {
        SceneObject* lamp = Thing("Lamp").At(0, 9, 0).Box(1, 1, 1).Dynamic(5).Place();
        auto* spring = lamp->Add<SpringJoint>();
        spring->connectedAnchor = {0, 10, 0};
        spring->spring = stiffness;
        spring->damper = 20;
        RunFor(10);
        // At rest the spring's pull equals the weight, so the stretch is mass times gravity over
        // stiffness: 49.05 / 100 = 0.49 leaves the lamp at 9.51, while 100000 leaves it
        // practically at 10.
        EXPECT_NEAR(lamp->Position().y, 10 - 5 * 9.81f / stiffness, 0.02f);
        // The next lamp is placed on the same spot and would collide with this one if it stayed
        // active.
        lamp->SetActive(false);
    }
}

TEST(Joints, AnArmHangsFromItsShoulderWithinItsLimits) {
    SceneObject* trunk = Thing("Trunk").At(0, 5, 0).Box(0.5f, 1, 0.5f).Kinematic().Place();
    SceneObject* arm = Thing("Arm").At(1, 5, 0).Box(1.4f, 0.2f, 0.2f).Dynamic(3).Place();
    auto* shoulder = arm->Add<CharacterJoint>();
    shoulder->connectedBody = trunk->Get<Body>();
    shoulder->anchor = {-0.7f, 0, 0};
    shoulder->swing1 = shoulder->swing2 = 40;
    RunFor(5);
    const Vector3 joint = arm->PointToWorld(shoulder->anchor);
    // The anchor lies 0.7 left of the arm's centre at x = 1, so the shoulder has to stay at x =
    // 0.3.
    EXPECT_NEAR(Distance(joint, {0.3f, 5, 0}), 0, 0.03f);
    EXPECT_NEAR(AngleBetween(arm->Right(), Vector3::Right), 40, 5);
}

TEST(Joints, NoBlowTearsAProjectedOneApart) {
    SceneObject* trunk = Thing("Trunk").Box(1, 1, 1).Dynamic(10).Weightless().Place();
    SceneObject* arm = Thing("Arm", trunk).At(1, 0, 0).Box(1, 0.2f, 0.2f).Dynamic(2).Weightless().Place();
    auto* shoulder = arm->Add<CharacterJoint>();
    shoulder->connectedBody = trunk->Get<Body>();
    shoulder->anchor = {-0.5f, 0, 0};
    shoulder->projection = true;
    RunFrames(2);
    // Only the trunk gets the speed, so the joint has to drag the arm along at once. The gap is
    // measured after each frame, as a brief tear would be gone by the end.
    trunk->Get<Body>()->SetVelocity({-20, 10, 0});
    for (int i = 0; i < 20; ++i) {
        RunFrames(1);
        EXPECT_LT(Distance(arm->PointToWorld(shoulder->anchor), trunk->PointToWorld({0.5f, 0, 0})), 0.05f);
    }
}

TEST(Joints, ATwistGoesFartherOneWayThanTheOther) {
    SceneObject* trunk = Thing("Trunk").Kinematic().Place();
    SceneObject* arm = Thing("Arm").Box(1, 1, 1).Dynamic().Weightless().Place();
    auto* joint = arm->Add<CharacterJoint>();
    joint->connectedBody = trunk->Get<Body>();
    RunFrames(1);
    // Pushes for 200 frames from wherever the arm is now, then reads the signed angle about x. The
    // second call therefore starts near 70 and has to swing through zero to reach -20.
    const auto twistAfterTorque = [&](float torque) {
        for (int i = 0; i < 200; ++i) {
            arm->Get<Body>()->AddTorque({torque, 0, 0});
            RunFrames(1);
        }
        return AngleDifference(0, arm->Angles().x);
    };
    EXPECT_NEAR(twistAfterTorque(1), 70, 8);
    EXPECT_NEAR(twistAfterTorque(-1), -20, 8);
}

TEST(Joints, EndWithEitherBodyAndRestWhileOneIsHidden) {
    SceneObject* hook = Thing("Hook").At(0, 10, 0).Kinematic().Place();
    SceneObject* load = Thing("Load").At(0, 9, 0).Box(1, 1, 1).Dynamic().Place();
    Ref<SpringJoint> spring = load->Add<SpringJoint>();
    spring->connectedBody = hook->Get<Body>();
    spring->spring = 1000;
    RunFor(1);
    EXPECT_GT(load->Position().y, 8);
    hook->SetActive(false);
    RunFor(0.5);
    // Half a second of free fall gives about -4.9, so the spring no longer pulls, yet the
    // component itself still exists until the hook is destroyed.
    EXPECT_LT(load->Get<Body>()->Velocity().y, -4);
    EXPECT_TRUE(spring);
    Destroy(hook);
    RunFrames(3);
    EXPECT_FALSE(spring);
}
