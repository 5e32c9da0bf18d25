/*
 * Checks how markers become a drivable path: their heights over the road, the lanes and the start,
 * the search for the nearest path and the turning round. Road lays down a box as ground and
 * gathers the markers under one parent, from which Path() builds a RacePath. The tests that use it
 * place their markers first and ask for the path last, so that the curve has its points when it is
 * made.
 */
#include <gtest/gtest.h>

#include "game/racing/paths/PathPoint.h"
#include "game/racing/paths/RacePath.h"
#include "tests/support/Boards.h"
#include "tests/support/Bodies.h"

using namespace engine;

/// A road whose surface lies at height 2, and markers above it.
struct Road {
    SceneObject* markers = SceneObject::Create("Markers");

    // The box is 2 high and centred at height 1, so its top lies at 1 + 1 = 2.
    Road() { Thing("Road").At(0, 1, 0).Box(400, 2, 400).Layer(Layers::Number("Road")).Place(); }

    SceneObject* Mark(const Vector3& place) const {
        SceneObject* marker = SceneObject::Create("Marker", markers);
        marker->SetPosition(place);
        return marker;
    }
    RacePath* Path() const {
        return Placed<RacePath>(SceneObject::Create("Path"), [&](RacePath& path) {
            path.wayPointsParent = markers;
            path.startPositionOffset = {0, 1, 0};
        });
    }
};

TEST(RacePath, LiesOnTheRoad) {
    const Road road;
    road.Mark({0, 30, 0});
    road.Mark({0, -150, 50})->Add<PathPoint>()->onlyDown = true;  // the road is too high above it
    road.Mark({0, 7, 100})->Add<PathPoint>()->noRay = true;
    // An inactive marker is left out, so four markers give three way points.
    road.Mark({0, 0, 150})->SetActive(false);
    const RacePath* path = road.Path();
    ASSERT_EQ(path->wayPoints.size(), 3u);
    EXPECT_EQ(path->wayPoints[0], Vector3(0, 2, 0));
    EXPECT_EQ(path->wayPoints[1], Vector3(0, -150, 50));
    EXPECT_EQ(path->wayPoints[2], Vector3(0, 7, 100));
    EXPECT_EQ(RacePath::Ins, path);
}

TEST(RacePath, HasLanesAndAStart) {
    const Road road;
    road.Mark({0, 0, 0});
    road.Mark({0, 0, 100});
    RacePath* path = road.Path();
    EXPECT_NEAR(path->startPosition.z, 15, 0.5f);
    EXPECT_NEAR(path->startPosition.y, 3.5f, 0.001f);
    // Lanes lie 5 apart around the middle: x = (lane - (lanes - 1) / 2) * 5, so lane 0 of 4 gives
    // -1.5 * 5 = -7.5. Lanes count from 0, so lane 4 of 4 does not exist and gets no offset.
    const struct {
        int lanes, lane;
        float x;
    } cases[]{{2, 0, -2.5f}, {2, 1, 2.5f}, {3, 0, -5}, {3, 1, 0}, {3, 2, 5},
              {4, 0, -7.5f}, {4, 2, 2.5f}, {4, 4, 0},  {1, 0, 0}};
    for (const auto& [lanes, lane, x] : cases) {
        path->lanes = lanes;
        EXPECT_EQ(path->GetOffset(lane, 0.5f), Vector3(x, 0, 0)) << lane << " of " << lanes;
    }
}

TEST(RacePath, FindsTheNearestOne) {
    EXPECT_FALSE(RacePath::FindClosestPath({}));
    const auto store = [](float x) {
        auto* path = SceneObject::Create("Path")->Add<RacePath>();
        std::vector<Vector3> points{{x, 0, 0}, {x, 0, 50}, {x, 0, 100}};
        path->spline = HermitSpline(points, 1000);
        return path;
    };
    store(0);
    const RacePath* right = store(20);
    SceneObject::Create("Unfinished")->Add<RacePath>();
    // The place is 5 from the curve at x = 20 and 15 from the one at x = 0. The path without a
    // curve must not disturb the search.
    const auto nearest = RacePath::FindClosestPath({15, 0, 40});
    ASSERT_TRUE(nearest);
    EXPECT_EQ(nearest->path, right) << "a stored curve without markers is kept";
    EXPECT_NEAR(nearest->point.z, 40, 0.1f);
    EXPECT_EQ(nearest->rotation, Quaternion::Identity);
}

TEST(RacePath, TurnsAround) {
    const Road road;
    SceneObject* first = road.Mark({0, 0, 0});
    SceneObject* last = road.Mark({0, 0, 100});
    RacePath* path = road.Path();
    path->Reverse();
    // The curve is made anew after the markers changed their order, so halfway along it now points
    // back along z.
    path->CreateSpline();
    EXPECT_EQ(last->name, "0");
    EXPECT_EQ(first->name, "1");
    EXPECT_EQ(path->spline.GetForward(0.5f, 0.001f), Vector3::Back);
}
