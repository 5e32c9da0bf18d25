#pragma once
#include "engine/physics/Body.h"
#include "engine/physics/Joints.h"

/// A limb that bends while the player holds the screen, but not for long.
class RagdollInputController : public engine::Component {
public:
    engine::Vector3 inputTargetRotation;  ///< degrees, local
    float animDurationTime = 0.75f;       ///< seconds of a hold during which it bends
    float lerpSpeedFactor = 14;           ///< share of the way per second

    void OnCreate() override;
    void OnPhysicsStep() override;

private:
    /// Bent by hand it must not be smoothed, and its joint must give.
    void SetFree(bool free);

    engine::Ref<engine::Body> rigid;
    engine::Ref<engine::CharacterJoint> joint;
    engine::Interpolation myRigidInterpolation = engine::Interpolation::None;
    float animTimeCursor = 0;  ///< seconds of the hold
    bool wasHeld = false;      ///< in the last step: not every frame has one, least of all in slow motion
};
