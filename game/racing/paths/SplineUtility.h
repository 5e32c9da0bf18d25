#pragma once
#include <vector>

#include "engine/math/Vector.h"

class SplineUtility {
public:
    /// The Bézier curve with these control points, `smoothness` times as many.
    static std::vector<engine::Vector3> MakeSmoothCurve(const std::vector<engine::Vector3>& points, float smoothness);
};
