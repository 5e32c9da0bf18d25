#pragma once
#include <vector>

#include "engine/math/Vector.h"

/// Rounds off lines of waypoints.
class LineSmoother {
public:
    /// Keeps all points and puts others on a smooth curve between them, about `segmentSize` apart.
    static std::vector<engine::Vector3> SmoothLine(const std::vector<engine::Vector3>& points, float segmentSize);
};
