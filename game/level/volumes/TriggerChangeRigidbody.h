#pragma once
#include "engine/math/Curve.h"
#include "engine/physics/Body.h"
#include "engine/scene/SceneEvent.h"

/// Guides bodies of some layers: gives them a velocity, steers them to a point and keeps them from racing.
class TriggerChangeRigidbody : public engine::Component {
public:
    engine::LayerMask layerMask = engine::LayerMask::None;
    bool checkIfReachTarget = false;  ///< ends its work at the point
    bool targetReached = false;

    // Steering, without a change of speed
    bool useTargetVelocity = false;
    engine::Ref<engine::SceneObject> targetVelocity;  ///< the point
    float changeVelSpeed = 20;                        ///< metres per second, each second
    bool useZDistanceDependence = false;              ///< the nearer, the straighter
    bool useZDistanceDependencev2 = false;            ///< by `changeSpeedCurve`, over the share of the way
    engine::Curve changeSpeedCurve = engine::Curve::Flat({{0, 0}, {1, 1}});
    float startDistanceZ = -1;          ///< metres; -1 = not measured yet
    bool checkRearWheelDrive = false;   ///< the vehicle's body counts for all its parts
    bool useAttachedRigidbody = false;  ///< else the body on the collider's own object

    // A new velocity at the entry
    bool useChangeVelocity = false;
    engine::Vector3 newVelocity;
    engine::SceneEvent<> OnNewVelocityChangedEvent;

    bool checkOnPerFrame = false;  ///< several colliders of one body count once
    double lastTime = 0;

    // A limit
    bool clampVelocity = false;
    engine::Vector3 clampedDirections{1, 1, 1};  ///< share of each axis that counts; 0 leaves it alone
    float targetMgn = 10;                        ///< metres per second
    float clampVelocitySpeed = 1;

    engine::Ref<engine::Body> rigid;

    void OnTriggerEnter(engine::Collider& other) override;
    void OnTriggerStay(engine::Collider& other) override;

private:
    void Steer(const engine::Collider& other);
    engine::Vector3 SteeredVelocity(const engine::Vector3& velocity);
    void Clamp(const engine::Collider& other) const;
};
