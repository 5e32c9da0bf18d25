/*
 * Runs two-dimensional bodies, joints, triggers and queries through short scenes and compares them
 * with simple mechanics. Helpers create an object with a body and one shape, or a ground without a
 * body, and a listening component records the calls its object receives. Tests change mass,
 * gravity or velocity after creation and before the first frame, then let time pass and read
 * positions, counts and speeds.
 */
#include <gtest/gtest.h>

#include "engine/physics2d/Contact2D.h"
#include "engine/physics2d/Joints2D.h"
#include "engine/physics2d/Physics2D.h"
#include "tests/support/Frames.h"

using namespace engine;

namespace {

// Makes an object with a body and one shape of default size. The depth of 5 has no part in the
// simulation, which makes it a mark that one test reads back to see that moving in the plane
// leaves z alone.
template <class Shape>
Body2D& Thing(std::string_view name, Vector2 at, Body2D::Type type = Body2D::Type::Dynamic) {
    SceneObject* object = SceneObject::Create(name);
    object->SetPosition({at.x, at.y, 5});
    auto* body = object->Add<Body2D>();
    body->type = type;
    object->Add<Shape>();
    return *body;
}

// Takes the height of the surface: the box is 1 high, so its centre goes half a unit lower.
SceneObject& Ground(float top = 0) {
    SceneObject* object = SceneObject::Create("Ground");
    object->SetPosition({0, top - 0.5f, 0});
    object->Add<BoxCollider2D>()->size = {200, 1};
    return *object;
}

/// Counts what its object hears.
struct Ear : Component {
    int enters = 0, exits = 0, contacts = 0, breaks = 0;
    Vector2 speed;
    float brokenForce = 0;
    void OnTriggerEnter2D(Collider2D&) override { ++enters; }
    void OnTriggerExit2D(Collider2D&) override { ++exits; }
    void OnContactEnter2D(const Contact2D& contact) override {
        ++contacts;
        // Holds the latest contact's velocity, so it belongs to a certain contact only while the
        // count is 1.
        speed = contact.relativeVelocity;
    }
    void OnJointBreak2D(Joint2D& joint) override {
        ++breaks;
        // Records the joint's limit, not the load that broke it. It is read during the call, as
        // the joint is gone afterwards.
        brokenForce = joint.breakForce;
    }
};

}  // namespace

TEST(Physics2D, AHardPushThrowsAsFastAsItSays) {
    Body2D& car = Thing<BoxCollider2D>("Car", {0, 0});
    car.mass = 50;
    car.gravityScale = 0;
    car.AddForce({444000, 0});
    RunFrames(1);
    // 444000 / 50 gives an acceleration of 8880, and one step of 0.02 s turns that into 177.6. The
    // next frame then moves the car by 177.6 * 0.02 = 3.55, so no speed limit may cut in.
    EXPECT_NEAR(car.Velocity().x, 177.6f, 0.1f);
    const float before = car.Position().x;
    RunFrames(1);
    EXPECT_NEAR(car.Position().x - before, 3.55f, 0.02f);
    EXPECT_EQ(car.Host()->Position().z, 5);
}

TEST(Physics2D, ACarDrivesByItsWheelMotors) {
    Ground();
    Body2D& car = Thing<BoxCollider2D>("Car", {0, 0.9f});
    car.mass = 20;
    WheelJoint2D* rear = nullptr;
    for (float x : {-0.5f, 0.5f}) {
        Body2D& wheel = Thing<CircleCollider2D>("Wheel", {x, 0.5f});
        wheel.mass = 5;
        auto* joint = car.Host()->Add<WheelJoint2D>();
        joint->connectedBody = &wheel;
        // The anchor is in the car's space: 0.9 - 0.4 = 0.5 puts it on the wheel's centre, so the
        // joint starts without strain.
        joint->anchor = {x, -0.4f};
        // The first wheel, at x = -0.5, is the rear one and alone gets a motor.
        if (!rear) rear = joint;
    }
    // A negative speed turns the wheel clockwise, which rolls the car toward positive x.
    rear->SetMotor({-600, 1000});
    RunFor(2);
    EXPECT_GT(car.Position().x, 2);
    EXPECT_LT(rear->JointSpeed(), -300);
}

TEST(Physics2D, AnOverloadedJointBreaksOnceAndTheOthersHold) {
    Body2D& left = Thing<BoxCollider2D>("Left", {0, 10});
    Body2D& right = Thing<BoxCollider2D>("Right", {5, 10});
    auto& ear = *left.Host()->Add<Ear>();
    // With no connected body the joint holds its object to its place in the world. The ear sits on
    // the same object because the break is reported there.
    const Ref<FixedJoint2D> weak = left.Host()->Add<FixedJoint2D>();
    weak->breakForce = 1;
    const Ref<FixedJoint2D> strong = right.Host()->Add<FixedJoint2D>();
    RunFor(0.5);
    EXPECT_EQ(ear.breaks, 1);
    EXPECT_EQ(ear.brokenForce, 1);
    EXPECT_FALSE(bool(weak));
    EXPECT_LT(left.Position().y, 9.5f);
    ASSERT_TRUE(bool(strong));
    EXPECT_NEAR(right.Position().y, 10, 0.01f);
}

TEST(Physics2D, ATriggerThatFollowsItsObjectNoticesStandingGround) {
    Ground();
    Body2D& part = Thing<CircleCollider2D>("Part", {0, 3}, Body2D::Type::Kinematic);
    part.Host()->Get<Collider2D>()->isTrigger = true;
    auto& ear = *part.Host()->Add<Ear>();
    part.SetVelocity({0, -5});
    // At 5 per second the part covers 3.5 and ends at y = -0.5, within the ground slab that
    // reaches from 0 down to -1. It has entered once and not yet left.
    RunFor(0.7);
    EXPECT_EQ(ear.enters, 1);
    EXPECT_EQ(ear.exits, 0);
    part.SetPosition({0, 9});
    RunFrames(1);
    EXPECT_EQ(ear.exits, 1);
}

TEST(Physics2D, BodiesLandAndTellTheSpeedTheyMetWith) {
    Ground();
    Body2D& box = Thing<BoxCollider2D>("Box", {0, 5.5f});
    auto& ear = *box.Host()->Add<Ear>();
    RunFor(2);
    EXPECT_EQ(ear.contacts, 1);
    // A fall of 5 from 5.5 to 0.5 ends at the root of 2 * 9.81 * 5, about 9.9. It is positive
    // since the velocity is that of the other side as seen from the box.
    EXPECT_NEAR(ear.speed.y, 9.9f, 0.3f);  // the ground comes toward the box
    EXPECT_NEAR(box.Position().y, 0.5f, 0.03f);

    box.Host()->Get<Collider2D>()->SetEnabled(false);  // switched off it falls through, without a call
    RunFor(0.5);
    EXPECT_LT(box.Position().y, 0);
}

TEST(Physics2D, OutOfTheSimulationAThingKeepsItsPlace) {
    Body2D& car = Thing<BoxCollider2D>("Car", {1, 2});
    car.simulated = false;
    RunFor(0.5);
    EXPECT_EQ(car.Position(), Vector2(1, 2));
    car.simulated = true;
    RunFor(0.5);
    // Half a second of falling from rest covers about 1.2, from 2 to below 1, so the time spent
    // switched off has not built up speed.
    EXPECT_LT(car.Position().y, 1);
}

TEST(Physics2D, AKinematicBodyFollowsTheBodyItHangsBelow) {
    Body2D& car = Thing<BoxCollider2D>("Car", {0, 0});
    car.gravityScale = 0;
    car.SetVelocity({10, 0});
    Body2D& panel = Thing<BoxCollider2D>("Panel", {0, 2}, Body2D::Type::Kinematic);
    // From here on the panel is carried by its parent. Its own velocity adds to that: the later
    // second lifts it from 2 to 7.
    panel.Host()->SetParent(car.Host());
    RunFor(1);
    EXPECT_NEAR(panel.Position().x, 10, 0.1f);
    panel.SetVelocity({0, 5});
    RunFor(1);
    EXPECT_NEAR(panel.Position().y, 7, 0.1f);
}

TEST(Physics2D, RaysPassOverWhatTheyStartInAndAHollowOutlineIsHollow) {
    SceneObject* hook = SceneObject::Create("Hook");
    auto* outline = hook->Add<PolygonCollider2D>();
    // The notch between x = 1 and 3 is open above y = 1. A convex hull would fill it, and the
    // point (2, 3) would wrongly count as inside.
    outline->points = {{0, 0}, {4, 0}, {4, 4}, {3, 4}, {3, 1}, {1, 1}, {1, 4}, {0, 4}};  // a U
    RunFrames(1);
    EXPECT_EQ(Physics2D::OverlapPoint({0.5f, 3}), outline);
    EXPECT_EQ(Physics2D::OverlapPoint({2, 3}), nullptr);
    const auto hit = Physics2D::Ray({2, 5}, {0, -1});
    ASSERT_TRUE(hit.has_value());
    EXPECT_NEAR(hit->point.y, 1, 0.02f);
    // Starts in the U's base and leaves upward through the notch. The outline it crosses from
    // within is no hit, and nothing else lies ahead.
    EXPECT_FALSE(Physics2D::Ray({2, 0.5f}, {0, 1}, 10).has_value());
}
