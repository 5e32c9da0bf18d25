/*
 * Checks the curve that paths are built on: points and directions for a given progress, the way
 * beyond both ends, and the search from a place back to its progress. Progress counts by distance
 * and not by control point, so metres convert to it through `delta`, which is one over the length.
 * The last test covers a separate helper that rounds the corners of a list of points.
 */
#include <gtest/gtest.h>

#include "game/racing/paths/HermitSpline.h"
#include "game/racing/paths/SplineUtility.h"

using namespace engine;

/// Around a corner on a slope, with points at uneven distances.
static HermitSpline Corner() {
    // A named vector, since the constructor can add to the one it is given, as the test with two
    // points shows.
    std::vector<Vector3> points{{0, 0, 0}, {0, 1, 10}, {0, 5, 50}, {20, 6, 70}, {60, 6, 70}};
    return HermitSpline(points, 1000);
}

TEST(HermitSpline, GoesEqualWaysForEqualProgress) {
    const HermitSpline spline = Corner();
    EXPECT_LT(Distance(spline.GetPoint(0, 0.001f), {0, 0, 0}), 0.2f);
    EXPECT_LT(Distance(spline.GetPoint(1, 0.001f), {60, 6, 70}), 0.2f);
    EXPECT_FLOAT_EQ(spline.length * spline.delta, 1);
    float shortest = 1000, longest = 0;
    for (int i = 0; i < 50; ++i) {
        const float way = Distance(spline.GetPoint(i * 0.02f, 0.001f), spline.GetPoint((i + 1) * 0.02f, 0.001f));
        shortest = std::min(shortest, way);
        longest = std::max(longest, way);
    }
    EXPECT_NEAR(shortest, spline.length / 50, 0.2f);
    EXPECT_NEAR(longest, spline.length / 50, 0.2f);
}

TEST(HermitSpline, GoesStraightOnOutside) {
    const HermitSpline spline = Corner();
    const Vector3 end = spline.GetPoint(1, 0.001f), behind = spline.GetPoint(1.5f, 0.001f);
    EXPECT_NEAR(Distance(end, behind), spline.length / 2, 0.5f);
    EXPECT_GT(Dot(Normalized(behind - end), spline.GetForward(1, 0.001f)), 0.999f);
    // The first leg climbs 1 m in 10, so half a length backwards is about 0.4975 of the length
    // along z; 0.45 leaves some room.
    EXPECT_LT(spline.GetPoint(-0.5f, 0.001f).z, -spline.length * 0.45f);
}

TEST(HermitSpline, KnowsItsDirections) {
    std::vector<Vector3> ahead{{0, 0, 0}, {0, 0, 50}, {0, 0, 100}};
    const HermitSpline spline(ahead, 1000);
    EXPECT_EQ(spline.GetForward(0, 0.001f), Vector3::Forward);
    EXPECT_EQ(spline.GetRight(0.5f), Vector3::Right);
    EXPECT_EQ(spline.GetUp(0.5f), Vector3::Up);
    EXPECT_EQ(spline.GetReverse().GetForward(0.5f, 0.001f), Vector3::Back);
}

TEST(HermitSpline, LeadsThroughTwoPoints) {
    std::vector<Vector3> points{{0, 0, 0}, {0, 0, 27}};
    const HermitSpline spline(points, 1000);
    EXPECT_EQ(points.size(), 3u);
    EXPECT_EQ(spline.ControlPointCount(), 5);
    EXPECT_EQ(spline.GetNonUniformPoint(0.5f), Vector3(0, 0, 27));
    // The curve is at 27 both in the middle and at the end. A third of the way between, with a
    // slope of 27 / 2 at the start and none at the end, the cubic gives 27 + 13.5 * 1/3 * (2/3)² =
    // 29.
    EXPECT_NEAR(spline.GetNonUniformPoint(0.5f + 0.5f / 3).z, 29, 0.001f) << "runs on and comes back";
    EXPECT_EQ(spline.GetNonUniformPoint(1), Vector3(0, 0, 27));
}

TEST(HermitSpline, FindsTheNearestProgress) {
    std::vector<Vector3> ahead{{0, 0, 0}, {0, 0, 50}, {0, 0, 100}};
    const HermitSpline spline(ahead, 1000);
    const float metre = spline.delta;
    EXPECT_NEAR(spline.FindClosest({3, 0, 30}, 3).progress, 30 * metre, metre);
    EXPECT_NEAR(spline.FindProgress({0, 0, -20}, 1), -20 * metre, 1.5f * metre);
    EXPECT_NEAR(spline.FindProgress({0, 0, 120}, 1), 120 * metre, 1.5f * metre);
    EXPECT_NEAR(spline.FindProgress({0, 0, 1000}, 1), 2, metre);
    // Only so far ahead, in steps of five metres; the height doesn't count.
    EXPECT_NEAR(spline.FindProgress({0, 80, 21}, 10 * metre, 30, false, 0.2f), 20 * metre, 0.01f * metre);
    // From 10 m with a reach of 30 m the search ends at 40 m, so a place at 90 m gets that limit.
    EXPECT_NEAR(spline.FindProgress({0, 0, 90}, 10 * metre, 30, false, 0.2f), 40 * metre, 0.01f * metre);
}

TEST(HermitSpline, AnswersWithoutAWay) {
    std::vector<Vector3> none, onePlace{{1, 2, 3}, {1, 2, 3}};
    for (auto* points : {&none, &onePlace}) {
        const HermitSpline spline(*points, 1000);
        EXPECT_EQ(spline.length, 0);
        // With no length to measure by, a search from a given progress returns that progress, and
        // a search over the whole curve returns 0. The exact comparisons would also catch a NaN
        // from a division by zero.
        EXPECT_EQ(spline.FindProgress({5, 0, 0}, 0.5f, 30, false, 0.2f), 0.5f);
        EXPECT_EQ(spline.FindProgress({5, 0, 0}, 1), 0);
        EXPECT_EQ(spline.GetPoint(0.5f, 0.001f), points->empty() ? Vector3() : Vector3(1, 2, 3));
    }
}

TEST(SplineUtility, SmoothsCorners) {
    const std::vector<Vector3> corner{{0, 0, 0}, {10, 0, 0}, {10, 0, 10}};
    const auto curve = SplineUtility::MakeSmoothCurve(corner, 2.5f);
    ASSERT_EQ(curve.size(), 6u) << "halves go to the even number";
    EXPECT_EQ(curve.front(), corner.front());
    EXPECT_EQ(curve.back(), corner.back());
    // With 0 the second point is still the middle of a Bézier curve over the corner, a quarter of
    // each end and half of the corner point: x = 0 + 5 + 2.5, z = 0 + 0 + 2.5.
    EXPECT_EQ(SplineUtility::MakeSmoothCurve(corner, 0)[1], Vector3(7.5f, 0, 2.5f));
}
