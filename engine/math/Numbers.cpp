/*
 * Turns floating-point numbers into int, eases numbers and angles toward a goal and computes
 * gradient noise. The rounding functions differ only in how they reach a whole number and then
 * share one range check. The easing keeps its motion in the caller's velocity, which is read and
 * rewritten from step to step.
 */
#include "engine/math/Numbers.h"

namespace engine {

static constexpr int DoesNotFit = std::numeric_limits<int>::min();

// NaN fails both comparisons and so gives DoesNotFit as well. A true -2147483648 gives the same
// result and cannot be told apart.
static int ToInt(double whole) {
    return whole >= -2147483648.0 && whole <= 2147483647.0 ? int(whole) : DoesNotFit;
}

int RoundToInt(float value) {
    return ToInt(std::nearbyint(value));
}
int RoundToInt(double value) {
    return ToInt(std::nearbyint(value));
}
int TruncateToInt(float value) {
    return ToInt(std::trunc(value));
}
int TruncateToInt(double value) {
    return ToInt(std::trunc(value));
}
int FloorToInt(float value) {
    return ToInt(std::floor(value));
}
int FloorToInt(double value) {
    return ToInt(std::floor(value));
}
int CeilToInt(float value) {
    return ToInt(std::ceil(value));
}
int CeilToInt(double value) {
    return ToInt(std::ceil(value));
}

float SmoothDamp(float position, float goal, float& velocity, float time, float frameTime) {
    if (frameTime == 0) return position;
    const float o = 2 / std::fmax(time, 0.0001f);
    const float k = o * frameTime;
    // Close to exp(-k) for small k and still between 0 and 1 for a large one, so a long frame does
    // not make the motion blow up.
    const float e = 1 / (1 + k + 0.48f * k * k + 0.235f * k * k * k);
    const float c = position - goal;
    const float t = (velocity + o * c) * frameTime;
    velocity = (velocity - o * t) * e;
    const float result = goal + (c + t) * e;
    if ((goal > position) == (result > goal)) {  // never beyond the goal
        velocity = 0;
        return goal;
    }
    return result;
}

float SmoothDampAngle(float position, float goal, float& velocity, float time, float frameTime) {
    // Moves the goal to the nearest turn: from 350 to 10 the difference is 20, so the goal becomes
    // 370. The result is not wrapped back into 0..360.
    return SmoothDamp(position, position + AngleDifference(position, goal), velocity, time, frameTime);
}

/// One of eight directions for each corner of the grid, from a fixed scramble of its place.
static float Slope(int x, int y, float dx, float dy) {
    uint32_t h = uint32_t(x) * 0x9E3779B1u ^ uint32_t(y) * 0x85EBCA77u;
    h = (h ^ (h >> 15)) * 0x2C1B3C6Du;
    h ^= h >> 13;
    const float a = h & 1 ? dx : -dx;
    const float b = h & 2 ? dy : -dy;
    return h & 4 ? a + b : h & 8 ? a * 1.4142135f : b * 1.4142135f;
}

float Noise(float x, float y) {
    const float fx = std::floor(x), fy = std::floor(y);
    const float dx = x - fx, dy = y - fy;
    const int ix = int(fx), iy = int(fy);
    const auto fade = [](float t) { return t * t * t * (t * (t * 6 - 15) + 10); };
    const float low = LerpFree(Slope(ix, iy, dx, dy), Slope(ix + 1, iy, dx - 1, dy), fade(dx));
    const float high = LerpFree(Slope(ix, iy + 1, dx, dy - 1), Slope(ix + 1, iy + 1, dx - 1, dy - 1), fade(dx));
    // At whole coordinates the offset to the corner is zero and so is its slope, which makes the
    // noise exactly 0.5 there.
    return Clamp01(0.5f + 0.5f * LerpFree(low, high, fade(dy)));
}

}  // namespace engine
