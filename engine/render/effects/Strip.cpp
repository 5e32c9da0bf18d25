/*
 * Builds a band of quads that is turned towards the camera at each point. Neighbouring quads use
 * the same side vector at their common point, so that they meet without a gap.
 */
#include "engine/render/effects/Strip.h"

namespace engine {

void AddStrip(const std::vector<StripPoint>& points, float width, const Camera& camera, WorldShapes& shapes) {
    constexpr float sharpest = 0.3f;  // beyond it the outer edge of a corner is cut off
    const int last = int(points.size()) - 1;
    const auto side = [&](int i) {
        const Vector3 point = points[i].position;
        const Vector3 toPoint =
            camera.orthographic ? camera.EyeRotation() * Vector3::Forward : point - camera.EyePosition();
        const auto across = [&](int from) {
            return Normalized(Cross(points[from + 1].position - points[from].position, toPoint));
        };
        // The clamps let both ends use their only piece twice. With fewer than two points the loop
        // below never asks for a side.
        const Vector3 before = across(std::max(i - 1, 0)), after = across(std::min(i, last - 1));
        const Vector3 middle = Normalized(before + after);
        // Dividing by the cosine keeps the width through a bend: at width 1 a straight point gets
        // 0.5, a right angle 0.71.
        return middle * (width / 2 / std::max({Dot(middle, before), Dot(middle, after), sharpest}));
    };
    for (int i = 0; i < last; ++i) {
        const StripPoint &a = points[i], &b = points[i + 1];
        const Vector3 sideA = side(i), sideB = side(i + 1);
        const float u = float(i) / last, nextU = float(i + 1) / last;
        shapes.Quad({a.position - sideA, {u, 0}, a.color}, {a.position + sideA, {u, 1}, a.color},
                    {b.position + sideB, {nextU, 1}, b.color}, {b.position - sideB, {nextU, 0}, b.color});
    }
}

}  // namespace engine
