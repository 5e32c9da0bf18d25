#pragma once
#include "engine/math/Curve.h"
#include "engine/scene/Component.h"

/// An air freshener that swings in the cockpit: more at full throttle, wildly after a crash.
class DashboardWunderHalvornBaum : public engine::Component {
public:
    engine::Curve rotationAnim;  ///< one swing over 2 s
    float inputDownMultiplier = 9, inputUpMultiplier = 2;
    float targetMagnitudeMultiplier = 1, currentMagnitudeMultiplier = 1;  ///< degrees for each unit of the curve
    engine::Vector3 currentRotationEuler;
    bool crashed = false;

    void EnableCrash();

    void OnUpdate() override;
};
