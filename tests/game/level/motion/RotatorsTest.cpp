/*
 * Checks small components that turn, stretch or scale their object by what they find in a frame: a
 * spinner, a probe of angular velocity, a copier of angles, and followers of a motion, of two
 * points and of the rider. The tests put the component on a fresh object, change what it watches,
 * run frames and read the transform back.
 */
#include <gtest/gtest.h>

#include "game/characters/ragdoll/RagdollController.h"
#include "game/level/motion/CopyRotation.h"
#include "game/level/motion/DistanceScaler.h"
#include "game/level/motion/LookAtForward.h"
#include "game/level/motion/RopeBetweenTransforms.h"
#include "game/level/motion/RotateAngularValues.h"
#include "game/level/motion/RotateConstant.h"
#include "tests/support/Frames.h"

using namespace engine;

namespace {

template <class T>
T* Place(const Vector3& position = {}) {
    auto* object = SceneObject::Create("Thing");
    object->SetPosition(position);
    return object->Add<T>();
}

}  // namespace

TEST(Rotators, TurnByFramesAndAreMeasuredBySeconds) {
    auto* spinner = Place<RotateConstant>();
    spinner->axis1 = {0, 1, 0};
    // Degrees per frame, not per second: 100 frames make 180 degrees, and since they last 2 s the
    // probe reads 90 degrees per second.
    spinner->angleSpeed = 1.8f;
    auto* probe = spinner->Host()->Add<RotateAngularValues>();
    RunFrames(100);
    EXPECT_NEAR(AngleBetween(spinner->Rotation(), Quaternion::Euler(0, 180, 0)), 0, 0.1f);
    EXPECT_NEAR(probe->AngularVelocity().y, 90, 0.5f);
    EXPECT_NEAR(probe->AngularVelocity().x, 0, 0.1f);
}

TEST(Rotators, AnglesAreCopiedByAxis) {
    auto* copy = Place<CopyRotation>();
    copy->source = SceneObject::Create("Source");
    // The object's x takes the 40 degrees of the source's y, while an axis mapped to None keeps
    // its own 30.
    copy->mapToX = CopyRotation::Axis::Y;
    copy->mapToY = copy->mapToZ = CopyRotation::Axis::None;
    copy->Host()->SetAngles({0, 30, 0});
    copy->source->SetAngles({10, 40, 20});
    RunFrames(1);
    EXPECT_NEAR(copy->Host()->Angles().x, 40, 0.01f);
    EXPECT_NEAR(copy->Host()->Angles().y, 30, 0.01f);
    copy->multiplier = -1;
    // Works at once, without a frame; -40 degrees reads back as 320.
    copy->ApplyRotation();
    EXPECT_NEAR(copy->Host()->Angles().x, 320, 0.01f);
}

TEST(Followers, LookWhereTheyGo) {
    auto* arrow = Place<LookAtForward>();
    RunFrames(10);
    EXPECT_EQ(arrow->Rotation(), Quaternion::Identity);
    // 300 steps of 0.004 m add up to 1.2 m, so small moves must be gathered over frames and not
    // dropped one by one.
    for (int i = 0; i < 300; ++i) {
        arrow->SetPosition(arrow->Position() + Vector3(0.004f, 0, 0));  // below the threshold in one frame
        RunFrames(1);
    }
    EXPECT_GT(Dot(arrow->Host()->Forward(), Vector3::Right), 0.95f);
}

TEST(Followers, RopeSpansItsPoints) {
    auto* rope = Place<RopeBetweenTransforms>();
    rope->startPoint = SceneObject::Create("Start");
    rope->endPoint = SceneObject::Create("End");
    rope->endPoint->SetPosition({4, 0, 0});
    RunFrames(1);
    EXPECT_EQ(rope->Position(), Vector3(2, 0, 0));
    // The scale along the rope is half of its 4 m, and the other two stay thin whatever the
    // length.
    EXPECT_EQ(rope->Host()->LocalScale(), Vector3(0.05f, 0.05f, 2));
    EXPECT_EQ(rope->Host()->Forward(), Vector3::Right);
}

TEST(Followers, GrowWithTheDistanceToTheRider) {
    auto* rider = Place<RagdollController>();
    RagdollController::Ins = rider;
    auto* sign = Place<DistanceScaler>({0, 0, 10});
    sign->baseScale = 1;
    sign->maxScale = 3;
    const auto scaleWithRiderAt = [&](float z) {
        rider->SetPosition({0, 0, z});
        RunFrames(1);
        return sign->Host()->LocalScale().x;
    };
    // The values fit the rider's distance from the sign, measured against the sign's own distance
    // from the origin: 0 of 10 m gives 1, 5 of 10 gives 1 + 2 * 0.5 = 2, and 60 m is held at 3.
    EXPECT_NEAR(scaleWithRiderAt(10), 1, 0.001f);
    EXPECT_NEAR(scaleWithRiderAt(5), 2, 0.001f);
    EXPECT_NEAR(scaleWithRiderAt(-50), 3, 0.001f);
    // Now the distance to measure against is zero: a rider 1 m off counts as fully far, and one on
    // the spot must give the base scale, not a NaN.
    sign->SetPosition({});
    EXPECT_NEAR(scaleWithRiderAt(1), 3, 0.001f);
    EXPECT_NEAR(scaleWithRiderAt(0), 1, 0.001f) << "both at the origin";
}
