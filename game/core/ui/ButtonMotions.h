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
    void SwitchRotateDirection() { flipRotation = !flipRotation; }
    int rotateDirection() const { return flipRotation ? -1 : 1; }

    void OnCreate() override;
    void OnEnable() override { counter = 0; }
    void OnUpdate() override;

private:
    DESCRIBED;

    engine::Quaternion defaultRotation;
    float counter = 0;
};

/// Lets its object pulse.
class ScaleButton : public engine::Component {
public:
    engine::Curve animCurve;                         ///< factor of the scale
    float curveDuration = 1.5f, deltaStartTime = 0;  ///< seconds
    bool useIndependentTime = false;                 ///< real time
    float timeScaleFactor = 1;
    bool playOnce = false;

    void Enable();
    void Disable();
    /// Also gives it back its size.
    void Reset();
    void PlayOnce();

    void OnCreate() override;
    void OnEnable() override { Restart(); }
    void OnUpdate() override;

private:
    DESCRIBED;

    void Restart();

    engine::Vector3 defaultScale;
    float counter = 0;
    double startTime = 0;  ///< game time
};
