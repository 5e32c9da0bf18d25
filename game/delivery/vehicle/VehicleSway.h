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

/// A propeller or the like, which spins with the speed.
class RotateFromSpeed : public engine::Component {
public:
    float angleSpeed = 0;  ///< degrees per frame
    engine::Vector3 axis1{0, 0, 1};
    float angleMultiplier = 0;  ///< 0: the speed as it is

    void SetSpeed(float speed) { angleSpeed = angleMultiplier != 0 ? speed * angleMultiplier : speed; }

    void OnUpdate() override { Host()->Turn(axis1 * angleSpeed); }
};

/// Marks parts that may turn with the steering.
class RotateFromSteer : public engine::Component {};

/// A trailer at its hitch: it turns as if an axle rolled behind the truck.
class TrailerRotationFollower : public engine::Component {
public:
    engine::Ref<engine::SceneObject> truck;  ///< none: the parent
    float hitchToAxleDistance = 4.5f;        ///< metres
    bool followSlopes = false;
    engine::Vector3 rotationOffsetEuler;  ///< degrees
    bool limitArticulation = true;
    float maxArticulationAngle = 85;  ///< degrees
    float maxSimulationStep = 0.25f;  ///< metres
    int maxSubsteps = 16;
    float teleportDistance = 10;  ///< a longer way in one frame puts the trailer straight behind the truck

    engine::Vector3 virtualAxlePosition, previousHitchPosition, simulatedForward;
    bool initialized = false;

    void OnCreate() override;
    void OnEnable() override { initialized = false; }
    void OnLateUpdate() override;

private:
    engine::Vector3 Up() const;
    engine::Vector3 OnGround(const engine::Vector3& direction) const;
    void Reset();
    void FollowHitch(const engine::Vector3& hitch);
    engine::Vector3 Limited(const engine::Vector3& direction) const;
    void ApplyRotation();
};
