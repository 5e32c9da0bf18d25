#pragma once
#include "engine/scene/Component.h"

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
