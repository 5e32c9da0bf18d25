#pragma once
#include <cmath>
#include <cstdint>
#include <limits>

/// Number helpers that the game's rules rely on to the last bit. Angles are in degrees.
namespace engine {

inline constexpr float Pi = 3.14159265358979f;
inline constexpr float ToRadians = Pi / 180;
inline constexpr float ToDegrees = 180 / Pi;

inline float Clamp(float value, float low, float high) {
    return value < low ? low : value > high ? high : value;
}
inline int Clamp(int value, int low, int high) {
    return value < low ? low : value > high ? high : value;
}
inline float Clamp01(float value) {
    return Clamp(value, 0.0f, 1.0f);
}

inline float Lerp(float a, float b, float share) {
    return a + (b - a) * Clamp01(share);
}
inline float LerpFree(float a, float b, float share) {
    return a + (b - a) * share;
}
/// Where `value` lies between a and b, 0..1; 0 when both ends are equal.
inline float InverseLerp(float a, float b, float value) {
    return a == b ? 0 : Clamp01((value - a) / (b - a));
}

inline float Sign(float value) {
    return value < 0 ? -1.0f : 1.0f;
}

/// Equal but for rounding noise.
inline bool Approximately(float a, float b) {
    const float magnitude = std::fmax(std::fabs(a), std::fabs(b));
    return std::fabs(a - b) < std::fmax(1e-6f * magnitude, 8 * std::numeric_limits<float>::denorm_min());
}

/// Remainder that keeps the dividend's sign.
inline float Remainder(float value, float length) {
    return std::fmod(value, length);
}
/// `value` wrapped into [0, length).
inline float Repeat(float value, float length) {
    return Clamp(value - std::floor(value / length) * length, 0.0f, length);
}
/// `value` running to and fro between 0 and `length`.
inline float PingPong(float value, float length) {
    return length - std::fabs(Repeat(value, length * 2) - length);
}
/// From a to b with flat ends.
inline float SmoothStep(float a, float b, float share) {
    const float t = Clamp01(share);
    const float eased = t * t * (3 - 2 * t);
    return b * eased + a * (1 - eased);
}

/// Toward b by at most `step`, never past it.
inline float MoveToward(float a, float b, float step) {
    return std::fabs(b - a) <= step ? b : a + Sign(b - a) * step;
}

/// Shortest way from angle a to angle b, in (-180, 180].
inline float AngleDifference(float a, float b) {
    const float difference = Repeat(b - a, 360);
    return difference > 180 ? difference - 360 : difference;
}
inline float MoveTowardAngle(float a, float b, float step) {
    const float difference = AngleDifference(a, b);
    return std::fabs(difference) <= step ? b : MoveToward(a, a + difference, step);
}
inline float LerpAngle(float a, float b, float share) {
    return a + AngleDifference(a, b) * Clamp01(share);
}

/// Approaches a goal like a critically damped spring. `time` is roughly the time to get there.
float SmoothDamp(float position, float goal, float& velocity, float time, float frameTime);
float SmoothDampAngle(float position, float goal, float& velocity, float time, float frameTime);

/// Smooth gradient noise, 0..1.
float Noise(float x, float y);

/// Nearest whole number, ties to even. What does not fit gives the smallest number.
int RoundToInt(float value);
int RoundToInt(double value);
int TruncateToInt(float value);
int TruncateToInt(double value);
int FloorToInt(float value);
int FloorToInt(double value);
int CeilToInt(float value);
int CeilToInt(double value);

}  // namespace engine
