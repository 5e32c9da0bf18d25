#pragma once
#include "engine/math/Vector.h"

namespace engine {

/// A rotation. Angles are in degrees: about z first, then x, then y. `a * b` applies b first.
struct Quaternion {
    float x = 0, y = 0, z = 0, w = 1;

    static const Quaternion Identity;

    static Quaternion Euler(float x, float y, float z);
    static Quaternion Euler(const Vector3& angles) { return Euler(angles.x, angles.y, angles.z); }
    static Quaternion AxisAngle(const Vector3& axis, float degrees);
    /// Turns forward (z) to `forward` and keeps y near `up`; a zero forward gives no rotation.
    static Quaternion Look(const Vector3& forward, const Vector3& up = Vector3::Up);
    /// The shortest turn from one direction to another.
    static Quaternion FromTo(const Vector3& from, const Vector3& to);

    /// Each axis in [0, 360).
    Vector3 Angles() const;
    void ToAxisAngle(Vector3& axis, float& degrees) const;

    constexpr Quaternion Inverse() const { return {-x, -y, -z, w}; }
    constexpr Quaternion operator*(const Quaternion& o) const {
        return {w * o.x + x * o.w + y * o.z - z * o.y, w * o.y + y * o.w + z * o.x - x * o.z,
                w * o.z + z * o.w + x * o.y - y * o.x, w * o.w - x * o.x - y * o.y - z * o.z};
    }
    constexpr Vector3 operator*(const Vector3& v) const {
        const Vector3 axis{x, y, z};
        const Vector3 t = Cross(axis, v) * 2;
        return v + t * w + Cross(axis, t);
    }
    /// The same rotation but for rounding noise.
    constexpr bool operator==(const Quaternion& o) const {
        const float dot = Dot(o);
        return dot > 0.999999f || dot < -0.999999f;
    }
    constexpr float Dot(const Quaternion& o) const { return x * o.x + y * o.y + z * o.z + w * o.w; }
};

inline constexpr Quaternion Quaternion::Identity{0, 0, 0, 1};

Quaternion Normalized(const Quaternion& q);
/// Degrees between two rotations, 0..180.
float AngleBetween(const Quaternion& a, const Quaternion& b);
/// Along the arc at even speed; `Blend` takes the chord and is cheaper. The `Free` forms may overshoot.
Quaternion Slerp(const Quaternion& a, const Quaternion& b, float share);
Quaternion SlerpFree(const Quaternion& a, const Quaternion& b, float share);
Quaternion Blend(const Quaternion& a, const Quaternion& b, float share);
Quaternion BlendFree(const Quaternion& a, const Quaternion& b, float share);
/// From a toward b by at most `maxDegrees`; lands exactly on b.
Quaternion TurnToward(const Quaternion& a, const Quaternion& b, float maxDegrees);

}  // namespace engine
