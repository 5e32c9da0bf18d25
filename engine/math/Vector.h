/*
 * Provides the vector types, their arithmetic and the small helpers on top of them, with the
 * longer functions only declared. Operators work part by part and return new values. Equality
 * allows a small distance, so a == b and b == c do not prove a == c, and equal vectors may differ
 * in their bits. Functions that would divide by a length handle a very short vector themselves,
 * while plain division does not.
 */
#pragma once
#include "engine/math/Numbers.h"

/// Vectors of two, three and four floats. x points right, y up and z forward (left-handed).
namespace engine {

struct Vector2 {
    float x = 0, y = 0;

    // Only declared here, because the type is incomplete inside its own body; the values follow
    // after the structs.
    static const Vector2 Zero, One, Up, Right;

    constexpr Vector2() = default;
    constexpr Vector2(float x, float y) : x(x), y(y) {}

    constexpr Vector2 operator+(Vector2 o) const { return {x + o.x, y + o.y}; }
    constexpr Vector2 operator-(Vector2 o) const { return {x - o.x, y - o.y}; }
    // Multiplies part by part, as for a scale; Dot gives the scalar product.
    constexpr Vector2 operator*(Vector2 o) const { return {x * o.x, y * o.y}; }
    // A zero part in o gives infinity or NaN in that part.
    constexpr Vector2 operator/(Vector2 o) const { return {x / o.x, y / o.y}; }
    constexpr Vector2 operator-() const { return {-x, -y}; }
    constexpr Vector2 operator*(float f) const { return {x * f, y * f}; }
    constexpr Vector2 operator/(float f) const { return {x / f, y / f}; }
    // The sum is complete before it is stored, so adding a vector to itself works.
    constexpr Vector2& operator+=(Vector2 o) { return *this = *this + o; }
    constexpr Vector2& operator-=(Vector2 o) { return *this = *this - o; }
    constexpr Vector2& operator*=(float f) { return *this = *this * f; }
    constexpr Vector2& operator/=(float f) { return *this = *this / f; }
    // An index other than 0 gives y; there is no range check.
    float& operator[](int i) { return i == 0 ? x : y; }
    float operator[](int i) const { return i == 0 ? x : y; }

    // Spares the root when lengths are compared, but the limit must be squared too: 25 for a
    // length of 5. Parts above about 1.8e19 overflow to infinity.
    constexpr float SquaredLength() const { return x * x + y * y; }
    float Length() const { return std::sqrt(SquaredLength()); }
    /// Almost equal: the squared difference is below 1e-10.
    constexpr bool operator==(Vector2 o) const { return (*this - o).SquaredLength() < 1e-10f; }
};

struct Vector3 {
    float x = 0, y = 0, z = 0;

    static const Vector3 Zero, One, Up, Down, Right, Left, Forward, Back;

    constexpr Vector3() = default;
    constexpr Vector3(float x, float y, float z = 0) : x(x), y(y), z(z) {}
    // Not explicit, so a Vector2 can be passed where a Vector3 is expected and then lies at z = 0.
    constexpr Vector3(Vector2 v, float z = 0) : x(v.x), y(v.y), z(z) {}

    constexpr Vector3 operator+(const Vector3& o) const { return {x + o.x, y + o.y, z + o.z}; }
    constexpr Vector3 operator-(const Vector3& o) const { return {x - o.x, y - o.y, z - o.z}; }
    // Part by part, which applies a scale per axis.
    constexpr Vector3 operator*(const Vector3& o) const { return {x * o.x, y * o.y, z * o.z}; }
    constexpr Vector3 operator-() const { return {-x, -y, -z}; }
    constexpr Vector3 operator*(float f) const { return {x * f, y * f, z * f}; }
    constexpr Vector3 operator/(float f) const { return {x / f, y / f, z / f}; }
    constexpr Vector3& operator+=(const Vector3& o) { return *this = *this + o; }
    constexpr Vector3& operator-=(const Vector3& o) { return *this = *this - o; }
    constexpr Vector3& operator*=(float f) { return *this = *this * f; }
    constexpr Vector3& operator/=(float f) { return *this = *this / f; }
    // 0 and 1 give x and y, and other indices give z without a check.
    float& operator[](int i) { return i == 0 ? x : i == 1 ? y : z; }
    float operator[](int i) const { return i == 0 ? x : i == 1 ? y : z; }

    constexpr float SquaredLength() const { return x * x + y * y + z * z; }
    float Length() const { return std::sqrt(SquaredLength()); }
    // Drops z; going back through the constructor sets it to 0.
    constexpr Vector2 XY() const { return {x, y}; }
    /// Almost equal: the squared difference is below 1e-10.
    constexpr bool operator==(const Vector3& o) const { return (*this - o).SquaredLength() < 1e-10f; }
};

// w starts at 0, with which Matrix4 treats the vector as a direction and leaves out the position
// of a pose. Set w to 1 for a point.
struct Vector4 {
    float x = 0, y = 0, z = 0, w = 0;

    // Matrix4 fills its result through this by row number, so the order x, y, z, w must stay.
    float& operator[](int i) { return i == 0 ? x : i == 1 ? y : i == 2 ? z : w; }
    float operator[](int i) const { return i == 0 ? x : i == 1 ? y : i == 2 ? z : w; }
    constexpr bool operator==(const Vector4& o) const {
        const float a = x - o.x, b = y - o.y, c = z - o.z, d = w - o.w;
        // The same tolerance as for the shorter vectors. A NaN in some part makes the comparison
        // false, even with itself.
        return a * a + b * b + c * c + d * d < 1e-10f;
    }
};

// Being constexpr, these are ready before any static object that is built at run time.
inline constexpr Vector2 Vector2::Zero{0, 0}, Vector2::One{1, 1}, Vector2::Up{0, 1}, Vector2::Right{1, 0};
inline constexpr Vector3 Vector3::Zero{0, 0, 0}, Vector3::One{1, 1, 1}, Vector3::Up{0, 1, 0}, Vector3::Down{0, -1, 0},
    Vector3::Right{1, 0, 0}, Vector3::Left{-1, 0, 0}, Vector3::Forward{0, 0, 1}, Vector3::Back{0, 0, -1};

constexpr Vector2 operator*(float f, Vector2 v) {
    return v * f;
}
constexpr Vector3 operator*(float f, const Vector3& v) {
    return v * f;
}

// For unit vectors this is the cosine of the angle between them: 1 when equal, 0 when
// perpendicular, -1 when opposite.
constexpr float Dot(Vector2 a, Vector2 b) {
    return a.x * b.x + a.y * b.y;
}
constexpr float Dot(const Vector3& a, const Vector3& b) {
    return a.x * b.x + a.y * b.y + a.z * b.z;
}
// The order counts: Cross(Right, Up) is Forward, and swapping the two gives Back. Parallel vectors
// give zero, which Quaternion::Look uses to notice an unusable up.
constexpr Vector3 Cross(const Vector3& a, const Vector3& b) {
    return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x};
}

/// Unit vector of the same direction; a length of at most 0.00001 gives zero.
template <class Vector>
Vector Normalized(const Vector& v) {
    const float length = v.Length();
    // Callers can compare the result with zero to learn that there was no direction. A NaN length
    // fails the test and gives zero too.
    return length > 0.00001f ? v / length : Vector();
}
inline float Distance(Vector2 a, Vector2 b) {
    return (a - b).Length();
}
inline float Distance(const Vector3& a, const Vector3& b) {
    return (a - b).Length();
}

inline Vector2 Lerp(Vector2 a, Vector2 b, float share) {
    // A share outside 0..1 stops at an end.
    return a + (b - a) * Clamp01(share);
}
inline Vector3 Lerp(const Vector3& a, const Vector3& b, float share) {
    return a + (b - a) * Clamp01(share);
}
inline Vector2 LerpFree(Vector2 a, Vector2 b, float share) {
    // Goes on past the ends: from 0 to 10, a share of 1.5 gives 15.
    return a + (b - a) * share;
}
inline Vector3 LerpFree(const Vector3& a, const Vector3& b, float share) {
    return a + (b - a) * share;
}

/// Toward b by at most `step`, never past it.
template <class Vector>
requires requires(Vector v) {
    // Keeps plain numbers out. Without it, two int arguments would fit this template better than
    // the float function of the same name.
    v.SquaredLength();
}
Vector MoveToward(const Vector& a, const Vector& b, float step) {
    const Vector way = b - a;
    const float length = way.Length();
    // Returns b itself on arrival, so no rounding is left over. A negative step leads away from b,
    // and then the test for zero length prevents a division by zero.
    return length <= step || length == 0 ? b : a + way / length * step;
}

/// The part of v along `direction`, and the part in the plane with that normal.
Vector3 Project(const Vector3& v, const Vector3& direction);
Vector3 ProjectOnPlane(const Vector3& v, const Vector3& normal);
// Expects a normal of unit length.
Vector3 Reflect(const Vector3& v, const Vector3& normal);
Vector3 ClampLength(const Vector3& v, float longest);

/// Degrees between two directions, 0..180.
float AngleBetween(const Vector3& a, const Vector3& b);
float AngleBetween(Vector2 a, Vector2 b);
/// Positive for the turn about `axis` that a positive rotation makes.
float SignedAngle(const Vector3& a, const Vector3& b, const Vector3& axis);
/// Positive counter-clockwise.
float SignedAngle(Vector2 a, Vector2 b);

// Keep one velocity for each moving value and hand it back on the next call; it is set to zero on
// reaching the goal. A frameTime of 0 changes nothing.
Vector2 SmoothDamp(Vector2 position, Vector2 goal, Vector2& velocity, float time, float frameTime);
Vector3 SmoothDamp(const Vector3& position, const Vector3& goal, Vector3& velocity, float time, float frameTime);

}  // namespace engine
