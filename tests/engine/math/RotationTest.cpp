/*
 * Checks rotations by what they do to vectors and by the angles they read back as, since one
 * rotation can be written in several ways. Comparisons allow a small error, except where a turn
 * has to end exactly on its goal.
 */
#include <gtest/gtest.h>

#include "engine/math/Random.h"

using namespace engine;

namespace {
void ExpectNear(const Vector3& a, const Vector3& b, float tolerance = 1e-3f) {
    EXPECT_LT(Distance(a, b), tolerance) << a.x << " " << a.y << " " << a.z;
}
}  // namespace

TEST(Rotations, AnglesReadBackInTheirRange) {
    // Angles read back from 0 up to 360. A pitch of 120 tips past the vertical, so it returns as
    // 60 with yaw and roll turned by 180.
    const Vector3 cases[][2] = {
        {{350, 20, 200}, {350, 20, 200}}, {{120, 0, 0}, {60, 180, 180}}, {{90, 30, 0}, {90, 30, 0}},
        {{-90, 30, 0}, {270, 30, 0}},     {{0, -10, 370}, {0, 350, 10}}, {{0, 0, 0}, {0, 0, 0}},
    };
    for (const auto& [written, read] : cases) ExpectNear(Quaternion::Euler(written).Angles(), read, 0.05f);

    Random random(3);
    for (int i = 0; i < 1000; ++i) {
        const Quaternion q = random.Rotation();
        // Compares the rotations and not the angles, as different angles can mean the same
        // rotation.
        EXPECT_LT(AngleBetween(Quaternion::Euler(q.Angles()), q), 0.2f);
    }
}

TEST(Rotations, TurnTheWayTheAxesSay) {
    ExpectNear(Quaternion::Euler(0, 90, 0) * Vector3::Forward, Vector3::Right);
    ExpectNear(Quaternion::Euler(30, 0, 0) * Vector3::Forward, {0, -0.5f, std::sqrt(0.75f)});  // the nose goes down
    ExpectNear(Quaternion::Euler(0, 0, 90) * Vector3::Right, Vector3::Up);
    // Roll first, then pitch, then yaw.
    ExpectNear(Quaternion::Euler(90, 90, 0) * Vector3::Up, Vector3::Right);
    // Roll takes Right to Up, which the yaw leaves alone. With yaw first it would end at Back.
    ExpectNear(Quaternion::Euler(0, 90, 90) * Vector3::Right, Vector3::Up);
    EXPECT_NEAR(SignedAngle(Vector3::Forward, Vector3::Right, Vector3::Up), 90, 1e-3f);
}

TEST(Rotations, LookAlongADirection) {
    EXPECT_EQ(Quaternion::Look({0, 0, 0}), Quaternion::Identity);
    // Up and Down run along the usual up axis, so they give no sideways direction to build on. The
    // cross product shows that the result is still a proper rotation.
    for (const Vector3& way : {Vector3(1, 2, -3), Vector3::Up, Vector3::Down, Vector3::Back}) {
        const Quaternion look = Quaternion::Look(way);
        ExpectNear(look * Vector3::Forward, Normalized(way));
        ExpectNear(Cross(look * Vector3::Up, look * Vector3::Forward), look * Vector3::Right);
    }
}

TEST(Rotations, BlendTheShortWayAndLandOnTheGoal) {
    // The short way is 40 degrees through zero: a quarter of it ends at 0 and one and a half times
    // it at 50, unless the blend is clamped.
    const Quaternion a = Quaternion::Euler(0, 350, 0), b = Quaternion::Euler(0, 30, 0);
    EXPECT_NEAR(Slerp(a, b, 0.25f).Angles().y, 0, 0.01f);
    EXPECT_NEAR(Blend(a, b, 0.5f).Angles().y, 10, 0.01f);
    EXPECT_NEAR(SlerpFree(a, b, 1.5f).Angles().y, 50, 0.01f);
    EXPECT_NEAR(Slerp(a, b, 1.5f).Angles().y, 30, 0.01f);
    EXPECT_NEAR(TurnToward(a, b, 15).Angles().y, 5, 0.01f);
    const Quaternion landed = TurnToward(a, b, 45);
    // The turn allows more than the 40 degrees left, so the goal itself must come back, bit for
    // bit.
    EXPECT_EQ(std::memcmp(&landed, &b, sizeof b), 0);
}
