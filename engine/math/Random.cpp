/*
 * Produces random bits by stepping and scrambling one 64-bit state, and shapes them into numbers,
 * points and rotations. Results depend on the order and number of draws, so an added or removed
 * call shifts whatever is drawn later from the same generator.
 */
#include "engine/math/Random.h"

#include "engine/core/World.h"

namespace engine {

Random::Random(uint64_t seed) {
    Seed(seed);
}

Random& Random::Shared() {
    static Random shared(1);
    return shared;
}

static void SeedAfresh() {
    Random::Shared() = Random(1);
}
RESTART_HOOK(RestartStage::Services, SeedAfresh);

void Random::Seed(uint64_t seed) {
    state = seed * 0x9E3779B97F4A7C15u + 0xD1B54A32D192ED03u;
}

uint32_t Random::Next() {
    state += 0x9E3779B97F4A7C15u;
    uint64_t z = state;
    z = (z ^ (z >> 30)) * 0xBF58476D1CE4E5B9u;
    z = (z ^ (z >> 27)) * 0x94D049BB133111EBu;
    return uint32_t((z ^ (z >> 31)) >> 32);
}

float Random::Value() {
    // 24 bits fit a float exactly, and dividing by the largest such number makes 1 reachable.
    return float(Next() >> 8) / float((1 << 24) - 1);
}
float Random::Range(float a, float b) {
    return a + (b - a) * Value();
}

int Random::Range(int a, int b) {
    // An empty range leaves the state as it was.
    if (a == b) return a;
    const uint64_t width = a < b ? uint64_t(int64_t(b) - a) : uint64_t(int64_t(a) - b);
    // Scales 32 random bits to 0..width - 1: with width 10, the middle value 0x80000000 gives 5.
    const int64_t step = int64_t(uint64_t(Next()) * width >> 32);
    return int(a < b ? a + step : a - step);
}

int Random::Inclusive(int a, int b) {
    const int64_t low = a < b ? a : b, high = a < b ? b : a;
    return int(low + int64_t(uint64_t(Next()) * uint64_t(high - low + 1) >> 32));
}

Vector3 Random::InSphere() {
    while (true) {
        // Separate variables fix the order of the draws.
        const float x = Range(-1.0f, 1.0f), y = Range(-1.0f, 1.0f), z = Range(-1.0f, 1.0f);
        // Dropping points outside the ball keeps the spread even, but the number of draws varies.
        if (const Vector3 point{x, y, z}; point.SquaredLength() <= 1) return point;
    }
}

Vector3 Random::OnSphere() {
    while (true)
        if (const Vector3 unit = Normalized(InSphere()); unit.SquaredLength() > 0) return unit;
}

Vector2 Random::InCircle() {
    while (true) {
        const float x = Range(-1.0f, 1.0f), y = Range(-1.0f, 1.0f);
        if (const Vector2 point{x, y}; point.SquaredLength() <= 1) return point;
    }
}

Quaternion Random::Rotation() {
    const Vector3 axis = OnSphere();
    return Quaternion::AxisAngle(axis, Range(0.0f, 360.0f));
}

}  // namespace engine
