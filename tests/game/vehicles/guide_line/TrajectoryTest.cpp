/*
 * Checks how waypoints are cut into closely spaced nodes, and how a guide line over them shortens
 * as the vehicle advances. The second test hands a path to the guide through RacePath::Ins and
 * reads the result from the Line one frame after each move, so its order of positions matters.
 */
#include <gtest/gtest.h>

#include "engine/render/effects/Line.h"
#include "game/racing/paths/RacePath.h"
#include "game/vehicles/guide_line/LineSmoother.h"
#include "game/vehicles/guide_line/Trajectory.h"
#include "tests/support/StartedRun.h"

using namespace engine;

TEST(LineSmoother, FillsGapsOfTwoSegmentsAndMore) {
    // Gaps are filled from two segments on: 1.9 by 1 keeps its two ends, 2 by 1 gets a node
    // between them, and a segment of 0 adds nothing.
    const struct {
        float length, segment;
        size_t nodes;
    } cases[]{{1.9f, 1, 2}, {2, 1, 3}, {10, 1, 11}, {10, 0, 2}};
    for (const auto& [length, segment, nodes] : cases) {
        const auto line = LineSmoother::SmoothLine({{0, 0, 0}, {0, 0, length}}, segment);
        ASSERT_EQ(line.size(), nodes) << length << " in segments of " << segment;
        EXPECT_EQ(line.back(), Vector3(0, 0, length));
    }
    const auto bend = LineSmoother::SmoothLine({{0, 0, 0}, {0, 0, 10}, {10, 0, 10}}, 5);
    ASSERT_EQ(bend.size(), 5u);
    EXPECT_EQ(bend[2], Vector3(0, 0, 10)) << "all waypoints stay";
    EXPECT_GT(bend[3].z, 10) << "the way swings around the corner";
    EXPECT_TRUE(LineSmoother::SmoothLine({}, 1).empty());
}

TEST(Trajectory, LeadsFromTheNodeNearestToTheVehicle) {
    StartedRun run;
    auto* path = SceneObject::Create("Path")->Add<RacePath>();
    path->wayPoints = {{0, 0, 0}, {0, 0, 30}};
    RacePath::Ins = path;
    auto* guide = SceneObject::Create("Guide")->Add<Trajectory>();
    auto* line = guide->Host()->Add<Line>();
    guide->lineRenderer = line;
    guide->lineSegmentSize = 1;
    const auto nodesAt = [&](float z) {
        run.body->SetPosition({0, 0, z});
        RunFrames(1);
        return line->points;
    };
    EXPECT_EQ(nodesAt(0).size(), 31u) << "not drawn before the vehicle moves on";
    EXPECT_EQ(nodesAt(5).front(), Vector3(0, 1, 5));
    EXPECT_EQ(line->points.size(), 20u);
    EXPECT_EQ(nodesAt(16).front(), Vector3(0, 1, 16));
    EXPECT_EQ(line->points.size(), 15u) << "up to the end of the path";
    // The search goes on from the node found last: from 16 it gets to 27, not to the vehicle at
    // 30, so these moves can't be reordered.
    EXPECT_EQ(nodesAt(30).front(), Vector3(0, 1, 27)) << "looked for only so far ahead";
    guide->Initialize({});
    EXPECT_TRUE(nodesAt(5).empty());
}
