#pragma once
#include <cmath>

#include "engine/math/Vector.h"

class Vector3Utils {
public:
    /// The direction of `v` after components smaller than `threshold` have become 0.
    static engine::Vector3 NormalizeApproximately(const engine::Vector3& v, float threshold) {
        const auto drop = [threshold](float part) { return std::fabs(part) < threshold ? 0.0f : part; };
        return engine::Normalized(engine::Vector3(drop(v.x), drop(v.y), drop(v.z)));
    }
    static bool IsNaN(const engine::Vector3& v) { return std::isnan(v.x) || std::isnan(v.y) || std::isnan(v.z); }
};
