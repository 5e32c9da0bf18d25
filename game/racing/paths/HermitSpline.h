#pragma once
#include "game/racing/paths/UniformSpline.h"

/// A smooth curve through points, asked by a progress that grows evenly with the way: 0 at the first point, 1 at the
/// last one. Before and behind them it goes straight on. Without points it is empty and answers with zeros.
class HermitSpline {
public:
    struct Point {
        engine::Vector3 point;
        float progress = 0;
    };

    std::vector<engine::Vector3> points;  ///< the given ones with both ends doubled
    float precision = 1000;               ///< samples along the way
    float length = 0;                     ///< metres
    float delta = 0;                      ///< progress for each metre
    float minY = -20;                     ///< of the lowest given point, at most -20
    float maxXDeviation = 0;              ///< metres along x between the first given point and the farthest one
    UniformSpline uniformSpline;

    HermitSpline() = default;
    /// Needs two points. Two alone get the second one once more, in the given list as well.
    HermitSpline(std::vector<engine::Vector3>& givenPoints, float samples);
    bool IsEmpty() const { return uniformSpline.linearPoints.empty(); }

    // By progress. `step` is the part of the curve's end that gives the direction in which it goes on.
    engine::Vector3 GetPoint(float t, float step) const;
    engine::Vector3 GetPointBy(float distance) const { return uniformSpline.GetPoint(distance / length); }
    engine::Vector3 GetForward(float t, float step) const;
    engine::Vector3 GetBackward(float t) const { return -GetForward(t, Step); }
    engine::Vector3 GetRight(float t) const;  ///< level
    engine::Vector3 GetLeft(float t) const { return -GetRight(t); }
    engine::Vector3 GetUp(float t) const;
    engine::Vector3 GetDown(float t) const { return -GetUp(t); }
    std::vector<engine::Vector3> GetPoints(float p, float stride, int counter) const;
    std::vector<engine::Vector3> GetLefts(float p, float stride, int counter) const;
    float FollowDistance(float p, float distance) const { return p + delta * distance; }

    // The nearest sample to a place; of equally near ones the first.
    Point FindClosest(const engine::Vector3& worldPoint, float precision) const;
    /// Also before the start and behind the end, down to -2 and up to 2. `precision` is samples for each metre.
    float FindProgress(const engine::Vector3& worldPoint, float precision) const;
    /// So many metres ahead of a progress; looks at the height only with `eachDimension`.
    float FindProgress(const engine::Vector3& worldPoint, float progress, float dist, bool eachDimension,
                       float precision) const;

    // The curve before it was made even: each section between two points has an equal share of t.
    float GetLength(float step) const;
    float GetLength(float start, float end, float step) const;
    engine::Vector3 GetNonUniformPoint(float t) const;
    engine::Vector3 GetControlPoint(int index) const { return points.at(index); }
    engine::Vector3 GetPointByIndex(int i) const;  ///< goes round
    engine::Vector3 FirstPoint() const { return GetControlPoint(0); }
    engine::Vector3 LastPoint() const { return GetControlPoint(ControlPointCount() - 1); }
    int ControlPointCount() const { return int(points.size()); }

    HermitSpline GetReverse() const;

    /// Between b and c.
    static engine::Vector3 Interpolate(const engine::Vector3& a, const engine::Vector3& b, const engine::Vector3& c,
                                       const engine::Vector3& d, float u);
    /// On the smooth curve through a list of points with doubled ends.
    static engine::Vector3 Hermite(const std::vector<engine::Vector3>& points, float t);
    static float CubicInterpolate(float y0, float y1, float y2, float y3, float mu);

private:
    static constexpr float Step = 0.001f;
};
