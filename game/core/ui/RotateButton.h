/*
 * Holds the settings and state of a timed swing: a curve in degrees, its duration and multiplier,
 * and a sign for its direction.
 */
#pragma once
#include "engine/math/Curve.h"
#include "engine/scene/Component.h"

/// Rocks its object to and fro.
class RotateButton : public engine::Component {
public:
    float curveMultiplier = 1;
    engine::Curve angleZ;                            ///< degrees
    float curveDuration = 1.5f, deltaStartTime = 0;  ///< seconds
    float speed = 1;
    bool useIndependentTime = false;  ///< real time
    bool playOnce = false;
    bool flipRotation = false;

    void Enable();
    void Disable();
    /// Also turns it back.
    void Reset();
    // Two calls cancel out: rotateDirection goes from 1 to -1 and back to 1.
    void SwitchRotateDirection() { flipRotation = !flipRotation; }
    int rotateDirection() const { return flipRotation ? -1 : 1; }

    void OnCreate() override;
    // Each enabling starts the count from zero instead of resuming it.
    void OnEnable() override { counter = 0; }
    void OnUpdate() override;

private:
    DESCRIBED;

    engine::Quaternion defaultRotation;
    float counter = 0;
};
