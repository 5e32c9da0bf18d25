#pragma once
#include "engine/scene/Component.h"

/// Sways a ship's model sideways when it steers.
class ModelSteerOffset : public engine::Component {
public:
    engine::Ref<engine::SceneObject> model;  ///< none: the own object
    float modelWidth = 2;                    ///< metres
    float maxLateralOffset = 2;              ///< half the width of the way; the level's own value replaces it
    float positionSharpness = 10;
    float maxYawDegrees = 10, maxRollDegrees = 12, maxPitchDegrees = 2;
    float rotationSharpness = 10;

    void ApplySteerVisual(float steerAngle);

    void OnCreate() override;

private:
    void Sway(float steerAngle, float time);
    void Lean(float time);
    void Reset();

    engine::Vector3 _baseLocalPos;
    engine::Quaternion _baseLocalRot;
    float _currentX = 0, _lastX = 0;                             ///< metres
    float _currentYaw = 0, _currentRoll = 0, _currentPitch = 0;  ///< degrees
};
