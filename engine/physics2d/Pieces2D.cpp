/*
 * Describes each collider's form as convex pieces, lines or circles in the frame of its object,
 * with the offset added. Scale and pose come in later, when the simulation turns the pieces into
 * fixtures. Polygons take the longest way: CutIntoConvex brings the outline into counterclockwise
 * order, IntoTriangles cuts it up, and Join merges neighbours again to keep the number of pieces
 * low.
 */
#include <algorithm>

#include "engine/physics2d/Collider2D.h"

namespace engine {

std::vector<Piece2D> BoxCollider2D::Pieces() const {
    const Vector2 half = size / 2;
    return {{{offset - half, offset + Vector2(half.x, -half.y), offset + half, offset + Vector2(-half.x, half.y)}}};
}

std::vector<Piece2D> CircleCollider2D::Pieces() const {
    return {{{offset}, radius}};
}

std::vector<Piece2D> CapsuleCollider2D::Pieces() const {
    const bool stands = size.y >= size.x;
    const float radius = std::min(size.x, size.y) / 2;
    // Distance from the middle to the centre of each round end. A size of (1, 3) gives radius 0.5
    // and reach 1: circles at (0, 1) and (0, -1), with a box of 1 by 2 between them.
    const float reach = std::max(size.x, size.y) / 2 - radius;
    const Vector2 end = stands ? Vector2(0, reach) : Vector2(reach, 0);
    std::vector<Piece2D> pieces{{{offset + end}, radius}};
    // With equal sides both ends fall together, and one circle is the whole form.
    if (reach <= 0) return pieces;
    pieces.push_back({{offset - end}, radius});
    const Vector2 side = stands ? Vector2(radius, 0) : Vector2(0, radius);
    pieces.push_back({{offset - end - side, offset - end + side, offset + end + side, offset + end - side}});
    return pieces;
}

std::vector<Piece2D> PolygonCollider2D::Pieces() const {
    std::vector<Vector2> outline;
    for (Vector2 point : points) outline.push_back(point + offset);
    // Cutting is costly and the pieces are asked for often, so the last result is kept until a
    // point or the offset changes.
    if (outline != cutOutline) {
        cut.clear();
        for (auto& part : CutIntoConvex(outline)) cut.push_back({std::move(part)});
        cutOutline = std::move(outline);
    }
    return cut;
}

std::vector<Piece2D> EdgeCollider2D::Pieces() const {
    if (points.size() < 2) return {};
    Piece2D line{{}, 0, true};
    for (Vector2 point : points) line.points.push_back(point + offset);
    return {line};
}

namespace {

float Cross(Vector2 a, Vector2 b) {
    return a.x * b.y - a.y * b.x;
}
// Positive for a left turn at b, negative for a right turn, 0 for straight on. (0,0), (1,0), (1,1)
// gives 1.
float Bend(Vector2 a, Vector2 b, Vector2 c) {
    return Cross(b - a, c - b);
}

bool IsConvex(const std::vector<Vector2>& outline) {
    const size_t count = outline.size();
    // Takes a counterclockwise outline. The small tolerance lets straight corners pass in spite of
    // rounding.
    for (size_t i = 0; i < count; ++i)
        if (Bend(outline[i], outline[(i + 1) % count], outline[(i + 2) % count]) < -1e-6f) return false;
    return true;
}

bool IsInside(Vector2 p, Vector2 a, Vector2 b, Vector2 c) {
    // The triangle must run counterclockwise. Points on its border count as inside.
    return Cross(b - a, p - a) >= 0 && Cross(c - b, p - b) >= 0 && Cross(a - c, p - c) >= 0;
}

/// Cuts corners off until a triangle is left.
std::vector<std::vector<Vector2>> IntoTriangles(std::vector<Vector2> outline) {
    std::vector<std::vector<Vector2>> triangles;
    while (outline.size() > 3) {
        const size_t count = outline.size();
        size_t ear = count;
        for (size_t i = 0; i < count && ear == count; ++i) {
            const Vector2 a = outline[(i + count - 1) % count], b = outline[i], c = outline[(i + 1) % count];
            // A corner that bends inward or lies on a straight line is no ear.
            if (Bend(a, b, c) <= 0) continue;
            // Points equal to a corner of the ear are passed over, so an outline that touches
            // itself there can still be cut.
            const bool isFree = std::ranges::none_of(
                outline, [&](Vector2 p) { return !(p == a) && !(p == b) && !(p == c) && IsInside(p, a, b, c); });
            if (isFree) ear = i;
        }
        if (ear == count) break;  // no simple outline: what is cut already must do
        triangles.push_back({outline[(ear + count - 1) % count], outline[ear], outline[(ear + 1) % count]});
        // Each round takes one corner away, so five corners end as three triangles.
        outline.erase(outline.begin() + ear);
    }
    if (outline.size() == 3) triangles.push_back(outline);
    return triangles;
}

/// Both outlines as one, when they share an edge and the result is convex and small enough.
std::vector<Vector2> Join(const std::vector<Vector2>& a, const std::vector<Vector2>& b) {
    constexpr size_t MostCorners = 8;
    // The two shared corners count once: two triangles make 3 + 3 - 2 = 4. Eight is the library's
    // usual limit for a polygon.
    if (a.size() + b.size() - 2 > MostCorners) return {};
    for (size_t i = 0; i < a.size(); ++i)
        for (size_t k = 0; k < b.size(); ++k) {
            // Both run counterclockwise, so they pass the shared edge in opposite directions.
            if (!(a[i] == b[(k + 1) % b.size()]) || !(a[(i + 1) % a.size()] == b[k])) continue;
            std::vector<Vector2> joined;
            // Goes once around a, from the end of the shared edge to its start, then adds the
            // corners of b that are not on that edge.
            for (size_t n = 1; n <= a.size(); ++n) joined.push_back(a[(i + n) % a.size()]);
            for (size_t n = 2; n < b.size(); ++n) joined.push_back(b[(k + n) % b.size()]);
            return IsConvex(joined) ? joined : std::vector<Vector2>();
        }
    return {};
}

}  // namespace

std::vector<std::vector<Vector2>> CutIntoConvex(std::vector<Vector2> outline) {
    float area = 0;
    // Sums up twice the signed area, which is negative for a clockwise outline. The tests for
    // bends and insides need the other order. The unit square (0,0), (0,1), (1,1), (1,0) gives -2
    // and is reversed.
    for (size_t i = 0; i < outline.size(); ++i) area += Cross(outline[i], outline[(i + 1) % outline.size()]);
    if (area < 0) std::ranges::reverse(outline);
    if (outline.size() < 3) return {};

    std::vector<std::vector<Vector2>> parts = IntoTriangles(std::move(outline));
    for (size_t i = 0; i < parts.size(); ++i)
        for (size_t k = i + 1; k < parts.size(); ++k)
            if (auto joined = Join(parts[i], parts[k]); !joined.empty()) {
                parts[i] = std::move(joined);
                parts.erase(parts.begin() + k);
                k = i;  // the larger part may now reach others
            }
    return parts;
}

}  // namespace engine
