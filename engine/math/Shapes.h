#pragma once
#include "engine/math/Vector.h"

namespace engine {

/// A rectangle by its lower left corner and size.
struct Rect {
    float x = 0, y = 0, width = 0, height = 0;

    float Right() const { return x + width; }
    float Top() const { return y + height; }
    Vector2 Position() const { return {x, y}; }
    Vector2 Size() const { return {width, height}; }
    Vector2 Center() const { return {x + width / 2, y + height / 2}; }
    /// Edges included.
    bool Contains(Vector2 p) const { return p.x >= x && p.y >= y && p.x <= Right() && p.y <= Top(); }
    bool Overlaps(const Rect& o) const { return x < o.Right() && o.x < Right() && y < o.Top() && o.y < Top(); }
    bool operator==(const Rect&) const = default;
};

/// A box along the axes by its centre and half sizes.
struct Bounds {
    Vector3 center, extents;

    static Bounds Between(const Vector3& low, const Vector3& high) { return {(low + high) / 2, (high - low) / 2}; }

    Vector3 Low() const { return center - extents; }
    Vector3 High() const { return center + extents; }
    Vector3 Size() const { return extents * 2; }
    bool Contains(const Vector3& p) const;
    /// Touching counts.
    bool Overlaps(const Bounds& o) const;
    Vector3 Nearest(const Vector3& p) const;
    void Include(const Vector3& p);
    void Include(const Bounds& o);
};

struct Ray {
    Vector3 origin, direction;

    Vector3 At(float distance) const { return origin + direction * distance; }
};

/// The points p with Dot(normal, p) + offset = 0.
struct Plane {
    Vector3 normal;
    float offset = 0;

    /// Positive on the side of the normal.
    float DistanceTo(const Vector3& p) const { return Dot(normal, p) + offset; }
};

}  // namespace engine
