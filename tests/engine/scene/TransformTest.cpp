/*
 * Checks the arithmetic of object poses: world values through a parent chain, changes of parent,
 * moves and turns by own or world axes, and the notices to followers. Forward is z, and a turn of
 * 90 degrees about y takes it to x; many of the expected numbers rest on that.
 */
#include <gtest/gtest.h>

#include "engine/scene/SceneObject.h"

using namespace engine;

namespace {
// Measures the distance between the two, as turns leave rounding errors. Angles are compared as
// plain numbers, so 359.9999 and 0 count as far apart.
void ExpectNear(const Vector3& a, const Vector3& b) {
    EXPECT_LT(Distance(a, b), 1e-3f) << a.x << " " << a.y << " " << a.z;
}
}  // namespace

TEST(Transforms, WorldValuesComeFromTheChain) {
    SceneObject* parent = SceneObject::Create("Parent");
    parent->SetPose({10, 0, 0}, Quaternion::Euler(0, 90, 0));
    parent->SetLocalScale({1, 2, 3});
    SceneObject* child = SceneObject::Create("Child", parent);
    child->SetLocalPosition({0, 1, 1});
    // Scale, turn, shift: (0, 1, 1) becomes (0, 2, 3), then (3, 2, 0), then (13, 2, 0).
    ExpectNear(child->Position(), {13, 2, 0});
    ExpectNear(child->Forward(), Vector3::Right);
    ExpectNear(child->WorldScale(), {1, 2, 3});
    ExpectNear(child->PointToWorld({0, 0, 1}), {16, 2, 0});
    // A vector is scaled and turned but not shifted; a direction is just turned and keeps its
    // length.
    ExpectNear(child->VectorToWorld({0, 0, 1}), {3, 0, 0});
    ExpectNear(child->DirectionToWorld({0, 0, 1}), {1, 0, 0});
    ExpectNear(child->PointToLocal({16, 2, 0}), {0, 0, 1});

    child->SetPosition({-5, 4, 7});
    child->SetAngles({10, 20, 30});
    ExpectNear(child->Position(), {-5, 4, 7});
    ExpectNear(child->Angles(), {10, 20, 30});
}

TEST(Transforms, ASquashedCrateStaysSquashedWhenItIsTakenOut) {
    SceneObject* press = SceneObject::Create("Press");
    SceneObject* crate = SceneObject::Create("Crate");
    crate->SetPose({1, 1, 0}, Quaternion::Euler(0, 0, 90));
    crate->SetParent(press);
    press->SetLocalScale({1, 0.1f, 1});
    const Vector3 place = crate->Position();
    crate->SetParent(nullptr);
    press->SetLocalScale({1, 1, 1});
    ExpectNear(crate->Position(), place);
    ExpectNear(crate->Angles(), {0, 0, 90});
    // The crate's x axis lay along the press's y, so the squash by 0.1 ends up in x.
    ExpectNear(crate->LocalScale(), {0.1f, 1, 1});
}

TEST(Transforms, MovesAndTurnsGoByTheOwnAxesOrTheWorlds) {
    SceneObject* object = SceneObject::Create("Object");
    object->SetAngles({0, 90, 0});
    object->Move({0, 0, 2});
    ExpectNear(object->Position(), {2, 0, 0});
    object->Move({0, 0, 2}, Space::World);
    ExpectNear(object->Position(), {2, 0, 2});
    object->Turn({30, 0, 0});
    ExpectNear(object->Angles(), {30, 90, 0});
    object->Turn(Vector3::Up, 45, Space::World);
    ExpectNear(object->Angles(), {30, 135, 0});
    // The offset (0, 0, 2) from the pivot turns to (2, 0, 0), which gives (4, 0, 0).
    object->TurnAround({2, 0, 0}, Vector3::Up, 90);
    ExpectNear(object->Position(), {4, 0, 0});
    object->LookAt({4, 0, 10});
    ExpectNear(object->Forward(), Vector3::Forward);
}

TEST(Transforms, FollowersHearOfEveryMoveAboveThemOnce) {
    struct Follower final : PoseFollower {
        int calls = 0;
        void PoseWritten() override { ++calls; }
    } follower;
    SceneObject *root = SceneObject::Create("Root"), *other = SceneObject::Create("Other");
    SceneObject* middle = SceneObject::Create("Middle", root);
    SceneObject* child = SceneObject::Create("Child", middle);
    child->Follow(follower);
    // Sets the count to 0 after the change, so that it holds the calls of TellFollowers alone.
    const auto callsAfter = [&](auto change) {
        change();
        follower.calls = 0;
        Transform::TellFollowers();
        return follower.calls;
    };
    // Uses up the notices due from building the chain.
    Transform::TellFollowers();
    EXPECT_EQ(callsAfter([&] { root->SetPosition({1, 0, 0}), root->SetPosition({2, 0, 0}); }), 1);
    EXPECT_EQ(callsAfter([&] { other->SetPosition({1, 0, 0}); }), 0);
    EXPECT_EQ(callsAfter([&] { middle->SetParent(other); }), 1);
    EXPECT_EQ(callsAfter([&] { other->SetLocalScale({2, 2, 2}); }), 1);
    // Root is no longer above child, since middle has moved to other.
    EXPECT_EQ(callsAfter([&] { root->SetPosition({5, 0, 0}); }), 0);
    // The follower lives on the stack, so it must sign off before the test ends.
    child->Unfollow(follower);
    EXPECT_EQ(callsAfter([&] { other->SetPosition({2, 0, 0}); }), 0);
}
