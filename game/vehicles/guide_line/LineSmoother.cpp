/*
 * Turns a sparse list of waypoints into a dense one: each coordinate becomes a curve over the
 * point index, and all three curves are sampled at the same times.
 */
#include "game/vehicles/guide_line/LineSmoother.h"

#include <array>

#include "engine/math/Curve.h"

using namespace engine;

/// One coordinate of the points as a smooth curve: point i at time i.
static Curve CoordinateOf(const std::vector<Vector3>& points, int axis) {
    Curve curve;
    for (size_t i = 0; i < points.size(); ++i) curve.AddKey(float(i), points[i][axis]);
    for (size_t i = 0; i < points.size(); ++i) curve.SmoothTangents(int(i));
    return curve;
}

std::vector<Vector3> LineSmoother::SmoothLine(const std::vector<Vector3>& points, float segmentSize) {
    const std::array curves{CoordinateOf(points, 0), CoordinateOf(points, 1), CoordinateOf(points, 2)};
    std::vector<Vector3> line;
    for (size_t i = 0; i < points.size(); ++i) {
        line.push_back(points[i]);
        if (i + 1 == points.size()) break;
        // Truncation keeps the pieces from being shorter than segmentSize in a straight line: a
        // gap of 1 m at 0.3 gives 3 pieces, so two added points.
        const int pieces = TruncateToInt(Distance(points[i], points[i + 1]) / segmentSize);
        for (int j = 1; j < pieces; ++j) {
            const float time = float(i) + float(j) / float(pieces);
            line.emplace_back(curves[0].Evaluate(time), curves[1].Evaluate(time), curves[2].Evaluate(time));
        }
    }
    return line;
}
