/*
 * Walks along a spline in small steps and keeps a point whenever the straight distance from the
 * last one exceeds the spacing. GetPoint then runs a curve through those points.
 */
#include "game/racing/paths/UniformSpline.h"

#include "game/racing/paths/HermitSpline.h"

using namespace engine;

void UniformSpline::Initialze(const HermitSpline& spline, float precision) {
    ControlPointCount = spline.ControlPointCount();
    // About ten steps go to each sample: precision 100 gives 0.001, and a length of 200 gives a
    // spacing of 2.
    const float step = 1 / (precision * 10);
    const float spacing = spline.GetLength(step) / precision;
    Vector3 last = spline.GetNonUniformPoint(0);
    linearPoints = {last, last};
    float s = 0;
    do {
        Vector3 next = spline.GetNonUniformPoint(s);
        // The curve runs on past its end, so the last sample finds its distance there.
        while (!((next - last).SquaredLength() > spacing * spacing)) {
            s += step;
            next = spline.GetNonUniformPoint(s);
            // Ends the search when no point is ever far enough away, as with a spacing of 0.
            if (s > 4) break;
        }
        linearPoints.push_back(next);
        last = next;
    } while (s <= 1);
    linearPoints.push_back(last);
}

Vector3 UniformSpline::GetPoint(float t) const {
    return HermitSpline::Hermite(linearPoints, t);
}

DESCRIBE(UniformSpline) {
    FIELDS(linearPoints, ControlPointCount);
}
