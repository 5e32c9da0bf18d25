#pragma once
#include <vector>

#include "engine/math/Random.h"

/// A rectangle from which a vector is drawn.
struct RandomVector2 {
    engine::Vector2 minRange, maxRange{1, 1};

    engine::Vector2 Range() const {
        engine::Random& random = engine::Random::Shared();
        const float x = random.Range(minRange.x, maxRange.x);
        return {x, random.Range(minRange.y, maxRange.y)};
    }
};

/// A box from which a vector is drawn.
struct RandomVector3 {
    engine::Vector3 minRange, maxRange{1, 1, 1};

    engine::Vector3 Random() const {
        engine::Random& random = engine::Random::Shared();
        const float x = random.Range(minRange.x, maxRange.x), y = random.Range(minRange.y, maxRange.y);
        return {x, y, random.Range(minRange.z, maxRange.z)};
    }
};

/// Several boxes, one of which is picked for each vector.
struct RandomListVector3 {
    std::vector<RandomVector3> randoms;

    bool CanUse() const { return !randoms.empty(); }
    /// Zero without a box.
    engine::Vector3 Random() const {
        if (randoms.empty()) return {};
        return randoms[engine::Random::Shared().Range(0, int(randoms.size()))].Random();
    }
    engine::Vector2 RandomVec2() const { return Random().XY(); }
};
