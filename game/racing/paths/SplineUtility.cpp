/*
 * Samples a single Bézier curve steered by a whole list of points, blending them in pairs instead
 * of using a polynomial.
 */
#include "game/racing/paths/SplineUtility.h"

using namespace engine;

/// By halving the polygon's corners away until one point is left.
static Vector3 BezierPoint(std::vector<Vector3> corners, float t) {
    for (size_t last = corners.size() - 1; last > 0; --last)
        for (size_t i = 0; i < last; ++i) corners[i] = LerpFree(corners[i], corners[i + 1], t);
    return corners.front();
}

std::vector<Vector3> SplineUtility::MakeSmoothCurve(const std::vector<Vector3>& points, float smoothness) {
    if (points.empty()) return {};
    const int count = int(points.size()) * RoundToInt(std::max(smoothness, 1.0f));
    std::vector<Vector3> curve;
    // Dividing by count - 1 puts the last sample on the last point; a single sample takes 0
    // instead of dividing by zero.
    for (int i = 0; i < count; ++i) curve.push_back(BezierPoint(points, count == 1 ? 0 : float(i) / (count - 1)));
    return curve;
}
