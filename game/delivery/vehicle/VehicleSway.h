#pragma once
#include <vector>

#include "engine/scene/Component.h"

/// Sways a ship's model sideways when it steers.
class ModelSteerOffset : public engine::Component {
public:
    engine::Ref<engine::SceneObject> model;  ///< none: the own object
    float modelWidth = 2;                    ///< metres
    float maxLateralOffset = 2;              ///< half the width of the way; the level's own value replaces it
    float openWaterOffset = 0;  ///< metres that it may steer aside far from every pier; 0: no more than there
    float positionSharpness = 10;
    float maxYawDegrees = 10, maxRollDegrees = 12, maxPitchDegrees = 2;
    float rotationSharpness = 10;

    void ApplySteerVisual(float steerAngle);
    /// Once, after a knock.
    void SpinRound() { _spinLeft = 1; }
    float Aside() const { return _currentX; }  ///< metres to the right

    void OnCreate() override;

private:
    /// Metres to either side, here.
    float Room();
    void Sway(float steerAngle, float time);
    void Lean(float time);
    void Reset();

    engine::Vector3 _baseLocalPos;
    engine::Quaternion _baseLocalRot;
    float _currentX = 0, _lastX = 0;                             ///< metres
    float _spinLeft = 0;                                         ///< share of the turn that is still to come
    std::vector<engine::Ref<engine::SceneObject>> piers;         ///< found on first use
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
