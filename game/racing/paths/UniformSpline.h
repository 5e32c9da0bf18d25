#pragma once
#include <vector>

#include "engine/math/Vector.h"

class HermitSpline;

/// A spline sampled at equal distances, so that equal steps of progress go equal ways.
class UniformSpline {
public:
    std::vector<engine::Vector3> linearPoints;  ///< with both ends doubled
    int ControlPointCount = 0;                  ///< of the spline

    UniformSpline() = default;
    /// `precision` is the number of distances between samples.
    UniformSpline(const HermitSpline& spline, float precision) { Initialze(spline, precision); }

    /// For t from 0 to 1.
    engine::Vector3 GetPoint(float t) const;

private:
    void Initialze(const HermitSpline& spline, float precision);
};
