#pragma once
#include <vector>

#include "engine/core/Static.h"
#include "engine/physics/Collider.h"
#include "engine/scene/SceneEvent.h"

class KinematicRigid;
class RagdollController;

/// The volume at the end of a ramp where the vehicle takes off. The vehicle calls both halves around its own jump.
class JumpTrigger : public engine::Component {
public:
    struct VectorRange {
        engine::Vector3 min, max;
    };

    static inline engine::Static<engine::Event<>> OnJumpEvent, OnAfterJumpEvent;  ///< once in each run
    static inline engine::Static<bool> isTriggered{false}, isAfterTriggered{false};
    /// Of the current level; a flying character drops its wheels after so many seconds, if above 0.
    static inline engine::Static<float> DelayDisableWheelForFlyingAnimation{-1};

    bool grabAllColliders = false;  ///< else only the first shape
    float delayDisableWheelForFlyingAnimation = -1;

    // The vehicle at the take-off
    bool forcePlayerRotation = false;  ///< to the own rotation
    bool forcePlayerAngularVelocity = false;
    engine::Vector3 playerAngularVelocity;     ///< radians per second, held for a second
    bool addCurrentVelocityToVehicle = false;  ///< again, once the rider has left it
    engine::Vector2 addCurrentVelocityToVelMultiplier{1, 1};
    bool addVelocityToVehicle = false;
    engine::Vector3 addVelocityValue;
    std::vector<VectorRange> addVeloctyRandoms;  ///< one of them counts in its place

    // The rider's launch
    bool ignoreStartVelocity = false;
    bool addCurrentVelocity = false;
    engine::Vector2 addCurrentVelocityMultiplier{1, 1};
    bool useCustomAddTorque = false;
    engine::Vector3 minCustomAddTorque, maxCustomAddTorque;
    bool useCustomAddForce = false;
    engine::Vector3 minCustomAddForce, maxCustomAddForce;

    // The ramp's end
    bool disableIsTriggerOnCollider = false;                     ///< becomes solid
    std::vector<engine::Ref<engine::Collider>> disableTriggers;  ///< these too

    engine::SceneEvent<> OnTriggeredEvent, OnAfterTriggeredEvent;
    engine::SceneEvent<engine::Collider*> OnAfterTriggeredColliderEvent;  ///< for each shape

    void TriggerNow();
    void TriggerAfter();

    void OnStart() override;

private:
    void CollectShapes();
    void ReleaseRampEnd();
    void TurnVehicle();
    void PrepareRider(RagdollController& rider) const;
    engine::Routine SpinVehicle(engine::Ref<engine::Body> body);
    engine::Routine WaitForRagdollUnparent();
    engine::Vector3 AddedVelocity();

    std::vector<engine::Ref<engine::Collider>> colliders;
    engine::Ref<KinematicRigid> kinematicRigid;
    engine::Vector3 rwdVelocityAtJump;
};
