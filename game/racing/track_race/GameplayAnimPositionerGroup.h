#pragma once
#include <string>

#include "engine/math/Curve.h"
#include "engine/scene/Component.h"

/// Puts the positioners below it in a row along the road.
class GameplayAnimPositionerGroup : public engine::Component {
public:
    float startPosition = 0;  ///< share of the road, 0..100
    float positionGap = 5;    ///< between two of them

    // To the side, metres. A global curve runs over the road, 0..100, the other kind over the row, 0..1.
    bool usePosCurve = true, usePosCurveAsGlobal = true;
    float posCurveMultiplier = 1, posCurveAdd = 0;
    engine::Curve posX = engine::Curve::Linear(0, 0, 100, 0);

    // Turned about the up axis, degrees
    bool useRotCurve = false, useRotCurveAsGlobal = true;
    float rotCurveMultiplier = 1, rotCurveAdd = 0;
    engine::Curve rotY = engine::Curve::Linear(0, 0, 100, 0);
    bool useRotRandom = false;  ///< in place of the curve
    float minRotY = -25, maxRotY = 25;

    std::string message =
        "Global use 0-100 to set pos/rot accordingly to 'gameplay anim' road!\n"
        "Non-global use 0-1 to set pos/rot accordingly to all childs!";

    void UpdateGroup();
};
