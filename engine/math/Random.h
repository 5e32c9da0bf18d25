#pragma once
#include "engine/math/Quaternion.h"

namespace engine {

/// Repeatable random numbers: the same seed gives the same run on every machine.
class Random {
public:
    explicit Random(uint64_t seed = 1);

    static Random& Shared();
    void Seed(uint64_t seed);

    /// 0..1, both ends reachable.
    float Value();
    /// Also with a > b.
    float Range(float a, float b);
    /// [a, b); a = b gives a; a > b gives a number in (b, a].
    int Range(int a, int b);
    /// a..b, both ends included.
    int Inclusive(int a, int b);
    Vector3 InSphere();
    Vector3 OnSphere();
    Vector2 InCircle();
    Quaternion Rotation();

private:
    uint64_t state = 0;
    uint32_t Next();
};

}  // namespace engine
