#pragma once
#include "engine/math/Curve.h"
#include "engine/scene/Component.h"

namespace engine {
class UiImage;
}

/// The throttle of planes and ships. While it is held, drags steer.
class PlaneThrottleButton : public engine::Component {
public:
    engine::Ref<engine::SceneObject> throttleKnobTransform;
    engine::Ref<engine::UiImage> throttleFillImage;
    engine::Ref<engine::SceneObject> planeSteerTransform;  ///< without it nothing is steered
    engine::Vector3 localPos0, localPos1;                  ///< of the knob at throttle 0 and 1
    engine::Vector3 localSca0{1, 1, 1}, localSca1{1, 1, 1};
    float throttle01 = 0, targetThrottle01 = 0;
    float lerpDuration = 0.15f;  ///< seconds
    engine::Curve curve = engine::Curve::EaseInOut(0, 0, 1, 1);
    bool overrideDisabledValue = false;  ///< switched off, the throttle goes to this value in place of 0
    float overridedDisabledValue = 0;
    bool throttleEnabled = false;  ///< what the next switch applies
    float maxSteerAngle = 35;      ///< degrees
    float steerSensitivityDegPerPixel = 0.15f;
    float steerReturnSpeedDegPerSec = 270, steerFollowSpeedDegPerSec = 720;

    float currentPlanePitchTarget = 0;  ///< of free flight

    /// For the button.
    void SwitchThrottle();
    void SetThrottle(bool enable);
    float SteerAngle() const { return _steerAngle; }  ///< degrees
    /// Shows the throttle.
    void Apply(float t);
    void ApplySteer(float angleDeg);
    /// How far the finger has moved up since it went down, as a share of the screen's height.
    float GetDeltaY();

    void OnCreate() override { Apply(throttle01); }
    void OnUpdate() override;

private:
    void MoveTo(bool enable);
    void EaseThrottle();
    void Steer();
    void FollowFinger();
    void StartDrag(float y);
    float Dragged(float y) const;

    bool isOn = false;
    float _lerpClock = -1;  ///< 0..1; below 0: the throttle stands
    float _startValue = 0;
    float _steerAngle = 0, _steerTargetAngle = 0;
    bool _trackingPointer = false;
    int _finger = -1;         ///< the id of the one that steers
    float _lastPointerX = 0;  ///< pixels
    float lastY = 0;          ///< where the drag began
    bool isDragging = false;
    float screenHeight = -1;  ///< below 0: not read yet
};
