/*
 * Makes rotations from axes, angles and directions, reads them back and blends between them. A
 * viewing direction first becomes a matrix of three perpendicular axes, from which the quaternion
 * is taken. Since q and -q are the same rotation, blending and measuring look at the sign of the
 * dot product to take the short way. The blends end in one weighted sum that restores unit length,
 * and the limited turn measures the angle before it steps along the arc.
 */
#include "engine/math/Quaternion.h"

#include "engine/math/Matrix.h"

namespace engine {

Quaternion Quaternion::AxisAngle(const Vector3& axis, float degrees) {
    const Vector3 unit = Normalized(axis);
    if (unit == Vector3::Zero) return Identity;
    const float half = degrees * ToRadians / 2;
    const Vector3 v = unit * std::sin(half);
    return {v.x, v.y, v.z, std::cos(half)};
}

Quaternion Quaternion::Euler(float x, float y, float z) {
    const float hx = x * ToRadians / 2, hy = y * ToRadians / 2, hz = z * ToRadians / 2;
    const Quaternion aboutX{std::sin(hx), 0, 0, std::cos(hx)};
    const Quaternion aboutY{0, std::sin(hy), 0, std::cos(hy)};
    const Quaternion aboutZ{0, 0, std::sin(hz), std::cos(hz)};
    return aboutY * aboutX * aboutZ;
}

Vector3 Quaternion::Angles() const {
    const Matrix3 r = Matrix3::Rotation(*this);
    const auto positive = [](float radians) {
        const float degrees = radians * ToDegrees;
        // A tiny negative angle plus 360 rounds to 360 itself, which would leave [0, 360), so it
        // becomes 0.
        return degrees < 0 ? (degrees + 360 == 360 ? 0 : degrees + 360) : degrees;
    };
    const float r12 = r.z.y;  // row 1, column 2
    const float pitch = std::asin(Clamp(-r12, -1.0f, 1.0f));
    // Within about 0.26 degrees of straight up or down, the turns about y and z share one axis. z
    // is set to 0 and y carries both.
    if (std::fabs(r12) > 0.99999f) return {positive(pitch), positive(std::atan2(-r.x.z, r.x.x)), 0};
    return {positive(pitch), positive(std::atan2(r.z.x, r.z.z)), positive(std::atan2(r.x.y, r.y.y))};
}

void Quaternion::ToAxisAngle(Vector3& axis, float& degrees) const {
    // Of the two signs for one rotation, the one with w >= 0 keeps the angle within 0..180.
    const Quaternion q = w < 0 ? Quaternion{-x, -y, -z, -w} : *this;
    const Vector3 v{q.x, q.y, q.z};
    const float length = v.Length();
    axis = length > 1e-7f ? v / length : Vector3::Right;
    degrees = 2 * std::atan2(length, q.w) * ToDegrees;
}

// Expects perpendicular unit columns. Each branch computes a component that is large enough first,
// because s divides the others. A half turn about x has the diagonal 1, -1, -1: the trace is -1,
// the x branch gives s = 4 and thus x = 1.
static Quaternion FromMatrix(const Matrix3& m) {
    const float trace = m.x.x + m.y.y + m.z.z;
    if (trace > 0) {
        const float s = std::sqrt(trace + 1) * 2;
        return {(m.y.z - m.z.y) / s, (m.z.x - m.x.z) / s, (m.x.y - m.y.x) / s, s / 4};
    }
    if (m.x.x > m.y.y && m.x.x > m.z.z) {
        const float s = std::sqrt(1 + m.x.x - m.y.y - m.z.z) * 2;
        return {s / 4, (m.y.x + m.x.y) / s, (m.z.x + m.x.z) / s, (m.y.z - m.z.y) / s};
    }
    if (m.y.y > m.z.z) {
        const float s = std::sqrt(1 + m.y.y - m.x.x - m.z.z) * 2;
        return {(m.y.x + m.x.y) / s, s / 4, (m.z.y + m.y.z) / s, (m.z.x - m.x.z) / s};
    }
    const float s = std::sqrt(1 + m.z.z - m.x.x - m.y.y) * 2;
    return {(m.z.x + m.x.z) / s, (m.z.y + m.y.z) / s, s / 4, (m.x.y - m.y.x) / s};
}

Quaternion Quaternion::Look(const Vector3& forward, const Vector3& up) {
    const Vector3 z = Normalized(forward);
    if (z == Vector3::Zero) return Identity;
    Vector3 x = Normalized(Cross(up, z));
    // Reached when up is zero or parallel to forward. Near the vertical, Up would fail too, so a
    // horizontal reference is used; its sign keeps x at Right both for straight up and for
    // straight down.
    if (x == Vector3::Zero) x = Normalized(Cross(std::fabs(z.y) > 0.9f ? Vector3::Forward * -z.y : Vector3::Up, z));
    return Normalized(FromMatrix({x, Cross(z, x), z}));
}

Quaternion Quaternion::FromTo(const Vector3& from, const Vector3& to) {
    const Vector3 a = Normalized(from), b = Normalized(to);
    const float dot = engine::Dot(a, b);
    // For opposite directions both the cross product and 1 + dot vanish, so a half turn about some
    // perpendicular axis is built instead.
    if (dot < -0.999999f) {
        Vector3 axis = Normalized(Cross(Vector3::Right, a));
        if (axis == Vector3::Zero) axis = Normalized(Cross(Vector3::Up, a));
        return AxisAngle(axis, 180);
    }
    const Vector3 v = Cross(a, b);
    // The parts are proportional to sin and 1 + cos of the full angle, which normalizing turns
    // into sine and cosine of the half angle. A zero direction leaves 0, 0, 0, 1, which is no
    // rotation.
    return Normalized(Quaternion{v.x, v.y, v.z, 1 + dot});
}

Quaternion Normalized(const Quaternion& q) {
    const float length = std::sqrt(q.Dot(q));
    if (length < 1e-7f) return Quaternion::Identity;
    return {q.x / length, q.y / length, q.z / length, q.w / length};
}

float AngleBetween(const Quaternion& a, const Quaternion& b) {
    // The dot product is the cosine of half the angle. Rounding may lift it above 1, where acos
    // gives NaN.
    const float dot = std::fmin(std::fabs(a.Dot(b)), 1.0f);
    // Turns below about 0.16 degrees count as none.
    return dot > 0.999999f ? 0 : 2 * std::acos(dot) * ToDegrees;
}

static Quaternion Mix(const Quaternion& a, const Quaternion& b, float shareA, float shareB) {
    return Normalized(Quaternion{a.x * shareA + b.x * shareB, a.y * shareA + b.y * shareB, a.z * shareA + b.z * shareB,
                                 a.w * shareA + b.w * shareB});
}

Quaternion BlendFree(const Quaternion& a, const Quaternion& b, float share) {
    // A negative dot product means b lies on the far side; a negative share uses -b, the same
    // rotation by the shorter way.
    return Mix(a, b, 1 - share, a.Dot(b) < 0 ? -share : share);
}

Quaternion SlerpFree(const Quaternion& a, const Quaternion& b, float share) {
    const float dot = a.Dot(b);
    const float cosine = std::fabs(dot);
    // The sine below would approach zero here, and over so small an angle chord and arc hardly
    // differ.
    if (cosine > 0.9995f) return BlendFree(a, b, share);
    const float angle = std::acos(cosine);
    const float sine = std::sin(angle);
    const float shareB = std::sin(share * angle) / sine;
    return Mix(a, b, std::sin((1 - share) * angle) / sine, dot < 0 ? -shareB : shareB);
}

Quaternion Slerp(const Quaternion& a, const Quaternion& b, float share) {
    return SlerpFree(a, b, Clamp01(share));
}
Quaternion Blend(const Quaternion& a, const Quaternion& b, float share) {
    return BlendFree(a, b, Clamp01(share));
}

Quaternion TurnToward(const Quaternion& a, const Quaternion& b, float maxDegrees) {
    const float angle = AngleBetween(a, b);
    // Rotations that count as equal have angle 0, so b is returned before the division unless
    // maxDegrees is negative.
    return angle <= maxDegrees ? b : SlerpFree(a, b, maxDegrees / angle);
}

}  // namespace engine
