/*
 * Projects, mirrors and shortens vectors, measures angles between them and eases them toward a
 * goal. The forms for two and three dimensions share templates, so a change there reaches both.
 * Signed angles are the unsigned ones with a sign taken from the cross product.
 */
#include "engine/math/Vector.h"

namespace engine {

Vector3 Project(const Vector3& v, const Vector3& direction) {
    const float square = direction.SquaredLength();
    // The squared length lets direction have any length. A direction near zero gives zero, so
    // ProjectOnPlane then returns v unchanged.
    return square < 1e-15f ? Vector3() : direction * (Dot(v, direction) / square);
}
Vector3 ProjectOnPlane(const Vector3& v, const Vector3& normal) {
    return v - Project(v, normal);
}
Vector3 Reflect(const Vector3& v, const Vector3& normal) {
    // Holds for a normal of unit length, since nothing here divides by its length.
    return v - normal * (2 * Dot(v, normal));
}

Vector3 ClampLength(const Vector3& v, float longest) {
    const float length = v.Length();
    return length > longest ? v / length * longest : v;
}

template <class Vector>
static float Between(const Vector& a, const Vector& b) {
    const float lengths = std::sqrt(a.SquaredLength() * b.SquaredLength());
    // Rounding can push the cosine of parallel vectors just past 1, where acos gives NaN.
    return lengths < 1e-15f ? 0 : std::acos(Clamp(Dot(a, b) / lengths, -1.0f, 1.0f)) * ToDegrees;
}

float AngleBetween(const Vector3& a, const Vector3& b) {
    return Between(a, b);
}
float AngleBetween(Vector2 a, Vector2 b) {
    return Between(a, b);
}
float SignedAngle(const Vector3& a, const Vector3& b, const Vector3& axis) {
    // For parallel or opposite directions the cross product is zero and Sign gives 1, so a half
    // turn is 180, not -180.
    return AngleBetween(a, b) * Sign(Dot(axis, Cross(a, b)));
}
float SignedAngle(Vector2 a, Vector2 b) {
    return AngleBetween(a, b) * Sign(a.x * b.y - a.y * b.x);
}

/// The same approach as for one number, with the whole way as one length.
template <class Vector>
static Vector Damp(const Vector& position, const Vector& goal, Vector& velocity, float time, float frameTime) {
    if (frameTime == 0) return position;
    const float o = 2 / std::fmax(time, 0.0001f);
    const float k = o * frameTime;
    const float e = 1 / (1 + k + 0.48f * k * k + 0.235f * k * k * k);
    const Vector c = position - goal;
    const Vector t = (velocity + c * o) * frameTime;
    velocity = (velocity - t * o) * e;
    const Vector result = goal + (c + t) * e;
    // Positive when the result lies beyond the goal as seen from the start: from 0 to 10, a result
    // of 11 gives 10 * 1.
    if (Dot(goal - position, result - goal) > 0) {
        velocity = {};
        return goal;
    }
    return result;
}

Vector2 SmoothDamp(Vector2 position, Vector2 goal, Vector2& velocity, float time, float frameTime) {
    return Damp(position, goal, velocity, time, frameTime);
}
Vector3 SmoothDamp(const Vector3& position, const Vector3& goal, Vector3& velocity, float time, float frameTime) {
    return Damp(position, goal, velocity, time, frameTime);
}

}  // namespace engine
