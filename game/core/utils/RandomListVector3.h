#pragma once
#include <vector>

#include "game/core/utils/Extensions.h"

/// A rectangle from which a vector is drawn.
struct RandomVector2 {
    engine::Vector2 minRange, maxRange{1, 1};

    engine::Vector2 Range() const { return Extensions::Random(minRange, maxRange); }
};

/// A box from which a vector is drawn.
struct RandomVector3 {
    engine::Vector3 minRange, maxRange{1, 1, 1};

    engine::Vector3 Random() const { return Extensions::Random(minRange, maxRange); }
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
