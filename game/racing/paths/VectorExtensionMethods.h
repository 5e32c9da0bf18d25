/*
 * Stateless helpers that return a new vector and leave their arguments unchanged.
 */
#pragma once
#include "engine/math/Random.h"

/// Small operations on vectors.
class VectorExtensionMethods {
public:
    static engine::Vector2 xy(const engine::Vector3& v) { return v.XY(); }
    static engine::Vector3 WithX(const engine::Vector3& v, float x) { return {x, v.y, v.z}; }
    static engine::Vector3 WithY(const engine::Vector3& v, float y) { return {v.x, y, v.z}; }
    static engine::Vector3 WithZ(const engine::Vector3& v, float z) { return {v.x, v.y, z}; }
    static engine::Vector2 WithX(engine::Vector2 v, float x) { return {x, v.y}; }
    static engine::Vector2 WithY(engine::Vector2 v, float y) { return {v.x, y}; }
    static engine::Vector3 WithZ(engine::Vector2 v, float z) { return {v, z}; }

    // Each axis is drawn on its own, so the result lies anywhere in the box between a and b, not
    // just on the line joining them.
    static engine::Vector3 RandomVector3(const engine::Vector3& a, const engine::Vector3& b) {
        auto& random = engine::Random::Shared();
        return {random.Range(a.x, b.x), random.Range(a.y, b.y), random.Range(a.z, b.z)};
    }
    /// On the line through the origin.
    static engine::Vector3 NearestPointOnAxis(const engine::Vector3& axis, const engine::Vector3& point,
                                              bool isNormalized = false) {
        // Pass true only for an axis of length 1. With (2, 0, 0) and the point (3, 0, 0) the
        // result would be (12, 0, 0) instead of (3, 0, 0).
        const engine::Vector3 way = isNormalized ? axis : engine::Normalized(axis);
        return way * engine::Dot(point, way);
    }
    static engine::Vector3 NearestPointOnLine(const engine::Vector3& direction, const engine::Vector3& point,
                                              const engine::Vector3& pointOnLine, bool isNormalized = false) {
        // Moves the line to the origin and back: direction (1, 0, 0) through (0, 2, 0) and the
        // point (5, 7, 0) give (5, 0, 0), then (5, 2, 0).
        return pointOnLine + NearestPointOnAxis(direction, point - pointOnLine, isNormalized);
    }
    static engine::Vector3 ScaleAsNew(const engine::Vector3& v, const engine::Vector3& scale) { return v * scale; }
};
