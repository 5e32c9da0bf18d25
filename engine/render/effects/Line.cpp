/*
 * Draws a row of points as a strip and can thin the points out. Simplify marks the ones to keep by
 * splitting again and again at the farthest point, then erases the others; AddShapes puts the
 * points into the world, colours them by index and leaves the geometry to AddStrip.
 */
#include "engine/render/effects/Line.h"

#include "engine/render/effects/Strip.h"

namespace engine {

static float DistanceToPiece(const Vector3& point, const Vector3& a, const Vector3& b) {
    const Vector3 way = b - a;
    const float length = way.SquaredLength();
    // The clamp keeps the nearest place within the piece. If a and b coincide, the distance to a
    // counts and nothing is divided by zero.
    return Distance(point, a + way * (length > 0 ? Clamp01(Dot(point - a, way) / length) : 0));
}

/// Keeps the farthest point between two kept ones, then looks on both sides of it.
static void MarkKept(const std::vector<Vector3>& points, size_t first, size_t last, float tolerance,
                     std::vector<bool>& isKept) {
    size_t farthest = first;
    float distance = 0;
    for (size_t i = first + 1; i < last; ++i) {
        const float own = DistanceToPiece(points[i], points[first], points[last]);
        if (own > distance) distance = own, farthest = i;
    }
    // Points exactly on the line leave farthest at first, so they go even with a tolerance of 0.
    if (farthest == first || distance < tolerance) return;
    isKept[farthest] = true;
    MarkKept(points, first, farthest, tolerance, isKept);
    MarkKept(points, farthest, last, tolerance, isKept);
}

void Line::Simplify(float tolerance) {
    if (points.size() < 3) return;
    std::vector<bool> isKept(points.size());
    isKept.front() = isKept.back() = true;
    MarkKept(points, 0, points.size() - 1, tolerance, isKept);
    size_t index = 0;
    std::erase_if(points, [&](const Vector3&) { return !isKept[index++]; });
}

void Line::AddShapes(const Camera& camera, WorldShapes& shapes) const {
    std::vector<StripPoint> strip;
    for (size_t i = 0; i < points.size(); ++i)
        strip.push_back({worldSpace ? points[i] : Host()->PointToWorld(points[i]),
                         Lerp(startColor, endColor, float(i) / float(points.size() - 1))});
    AddStrip(strip, width, camera, shapes);
}

DESCRIBE(Line, Renderer) {
    FIELDS(points, worldSpace, startColor, endColor, width);
}

}  // namespace engine
