/*
 * Builds a smooth curve through given points and answers questions about places, directions and
 * distances on it. The constructor stores the control points first, then derives the evenly spaced
 * spline, the length and the progress per metre from them, so changing the points later leaves
 * those three stale. Queries by progress read the even spline, and the searches walk over samples
 * of it. The raw curve with its uneven parameter serves the length.
 */
#include "game/racing/paths/HermitSpline.h"

#include "engine/core/Log.h"

using namespace engine;

HermitSpline::HermitSpline(std::vector<Vector3>& givenPoints, float samples) {
    // Too few points leave everything at its defaults, so length and delta are 0 and the spline
    // counts as empty.
    if (givenPoints.size() < 2) return;
    if (givenPoints.size() == 2) givenPoints.push_back(givenPoints.back());
    for (const Vector3& point : givenPoints) {
        minY = std::min(minY, point.y);
        maxXDeviation = std::max(maxXDeviation, std::fabs(point.x - givenPoints.front().x));
    }
    precision = samples;
    // Each section is drawn between the middle two of four points, so without the doubled ends the
    // curve would miss the first and the last one. Three given points become five stored ones and
    // make two sections.
    points.push_back(givenPoints.front());
    points.insert(points.end(), givenPoints.begin(), givenPoints.end());
    points.push_back(givenPoints.back());
    uniformSpline = UniformSpline(*this, precision);
    length = GetLength(1 / precision);
    // A curve of 200 m has a delta of 0.005, so going on by 10 m adds 0.05 to the progress.
    delta = length > 0 ? 1 / length : 0;
}

HermitSpline HermitSpline::GetReverse() const {
    std::vector<Vector3> reversed(points.rbegin(), points.rend());
    return HermitSpline(reversed, precision);
}

// The curve itself

Vector3 HermitSpline::Interpolate(const Vector3& a, const Vector3& b, const Vector3& c, const Vector3& d, float u) {
    // Gives b at u = 0 and c at u = 1. The outer points only bend the way between: it leaves b
    // with the slope (c - a) / 2 and reaches c with (d - b) / 2, so neighbouring sections join
    // without a kink.
    return 0.5f * (2 * b + (c - a) * u + (2 * a - 5 * b + 4 * c - d) * (u * u) + (3 * b - a - 3 * c + d) * (u * u * u));
}

// Gives y1 at mu = 0 and y2 at mu = 1.
float HermitSpline::CubicInterpolate(float y0, float y1, float y2, float y3, float mu) {
    const float a3 = y3 - y2 - y0 + y1, a2 = y0 - y1 - a3;
    return a3 * mu * mu * mu + a2 * mu * mu + (y2 - y0) * mu + y1;
}

Vector3 HermitSpline::Hermite(const std::vector<Vector3>& points, float t) {
    const int count = int(points.size()), sections = count - 3;
    if (sections < 1) return {};
    // With five points there are two sections, and t = 0.75 falls at 1.5: section 1, halfway
    // through. At t = 1 the floor would give section 2, which does not exist; the limit keeps
    // section 1 and u becomes 1, the last point.
    const int section = std::min(FloorToInt(sections * t), sections - 1);
    const auto at = [&](int i) { return points[((section + i) % count + count) % count]; };
    return Interpolate(at(0), at(1), at(2), at(3), sections * t - section);
}

Vector3 HermitSpline::GetNonUniformPoint(float t) const {
    if (points.size() < 4) Log::Error("not enough points");
    return Hermite(points, t);
}

Vector3 HermitSpline::GetPointByIndex(int i) const {
    const int count = ControlPointCount();
    return count ? points[(i % count + count) % count] : Vector3();
}

// Adds up straight chords between samples. The step has to be above 0, or the loop would not end.
float HermitSpline::GetLength(float step) const {
    float sum = 0;
    Vector3 last = GetNonUniformPoint(0);
    for (float t = step; t < 1; t += step) {
        const Vector3 next = GetNonUniformPoint(t);
        sum += Distance(last, next);
        last = next;
    }
    return sum;
}

float HermitSpline::GetLength(float start, float end, float step) const {
    float sum = 0;
    Vector3 last = GetNonUniformPoint(start);
    for (float t = start + step; t <= end; t += step) {
        const Vector3 next = GetNonUniformPoint(t);
        sum += Distance(last, next);
        last = next;
    }
    return sum;
}

// By progress

Vector3 HermitSpline::GetPoint(float t, float step) const {
    if (t >= 0 && t <= 1) return uniformSpline.GetPoint(t);
    // Outside 0 to 1 the curve goes on along the line from a point one step inside to the edge.
    // For t = 1.2 and a step of 0.001 that last piece is added 200 times.
    const float end = t > 1 ? 1 : 0, inside = t > 1 ? 1 - step : step;
    const Vector3 edge = uniformSpline.GetPoint(end);
    return edge + std::fabs(t - end) * (edge - uniformSpline.GetPoint(inside)) / step;
}

Vector3 HermitSpline::GetForward(float t, float step) const {
    // Both cases span two steps; close to the start the span lies wholly ahead of t.
    const bool isAtStart = t - step < 0;
    const Vector3 from = GetPoint(isAtStart ? t : t - step, Step);
    return Normalized(GetPoint(isAtStart ? t + 2 * step : t + step, Step) - from);
}

Vector3 HermitSpline::GetRight(float t) const {
    const Vector3 forward = GetForward(t, Step);
    // A quarter turn in the level plane: forward (0, 0, 1) gives right (1, 0, 0). Dropping the
    // height shortens the vector on a slope, hence the second normalizing.
    return Normalized(Vector3(forward.z, 0, -forward.x));
}

Vector3 HermitSpline::GetUp(float t) const {
    return Cross(Normalized(GetPoint(t + Step, Step) - GetPoint(t - Step, Step)), GetRight(t));
}

std::vector<Vector3> HermitSpline::GetPoints(float p, float stride, int counter) const {
    std::vector<Vector3> found;
    for (int i = 0; i < counter; ++i) found.push_back(GetPoint(p + i * stride, Step));
    return found;
}

std::vector<Vector3> HermitSpline::GetLefts(float p, float stride, int counter) const {
    std::vector<Vector3> found;
    for (int i = 0; i < counter; ++i) found.push_back(GetLeft(p + i * stride));
    return found;
}

// The nearest place

namespace {
/// Keeps the sample that is nearest to a place.
class Nearest {
public:
    HermitSpline::Point found;

    void Try(const Vector3& point, float progress, const Vector3& way) {
        // Squared lengths are enough to compare.
        if (const float distance = way.SquaredLength(); distance < shortest) {
            shortest = distance;
            found = {point, progress};
        }
    }

private:
    float shortest = std::numeric_limits<float>::infinity();
};
}  // namespace

HermitSpline::Point HermitSpline::FindClosest(const Vector3& worldPoint, float precision) const {
    Nearest nearest;
    if (IsEmpty()) return nearest.found;
    // The number of samples does not depend on the length: a precision of 3 gives 3072 steps on
    // any curve.
    const float steps = precision * 1024;
    for (float k = 0; k <= steps; ++k) {
        const Vector3 point = GetPoint(k / steps, Step);
        nearest.Try(point, k / steps, point - worldPoint);
    }
    return nearest.found;
}

float HermitSpline::FindProgress(const Vector3& worldPoint, float precision) const {
    Nearest nearest;
    // For 100 m and a precision of 1 this is 200, so c runs from -200 to 200 and progress from -2
    // to 2 in strides of 0.01, one metre each.
    const float steps = length * 2 * precision;
    if (!(steps > 0)) return 0;
    for (float c = -steps; c <= steps; ++c) {
        const Vector3 point = GetPoint(2 * c / steps, Step);
        nearest.Try(point, 2 * c / steps, point - worldPoint);
    }
    return nearest.found.progress;
}

float HermitSpline::FindProgress(const Vector3& worldPoint, float progress, float dist, bool eachDimension,
                                 float precision) const {
    Nearest nearest;
    const float ahead = delta * dist, stride = delta / precision;
    if (!(ahead >= 0)) return 0;
    // A curve without length has a stride of 0, with which the loop below would never end; the
    // progress then stays as it was.
    if (!(stride > 0 && std::isfinite(stride))) return progress;
    for (float offset = 0; offset <= ahead; offset += stride) {
        const Vector3 point = GetPoint(progress + offset, Step);
        Vector3 way = point - worldPoint;
        // Leaves the height out of the comparison only; the sample itself keeps its own.
        if (!eachDimension) way.y = 0;
        nearest.Try(point, progress + offset, way);
    }
    return nearest.found.progress;
}

DESCRIBE(HermitSpline) {
    FIELDS(points, precision, length, delta, minY, maxXDeviation, uniformSpline);
}
