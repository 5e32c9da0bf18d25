#pragma once
#include <string>

#include "engine/core/Event.h"
#include "engine/core/Static.h"
#include "engine/physics/Body.h"
#include "engine/scene/Component.h"

class RearWheelDrive;
namespace engine {
class ClipPlayer;
}

/// The rider: an animated figure on the vehicle that turns into a physics ragdoll.
/// Until it is played, its fields answer as those of a level without a rider.
class RagdollController : public engine::Component {
public:
    static inline engine::Static<engine::Ref<RagdollController>> Ins;  ///< the current rider, or none
    static inline engine::Static<bool> firstHitDone{false};
    static inline engine::Static<engine::Event<>> OnStartJumpEvent;

    bool ragdollEnabled = false;          ///< the rider is a ragdoll
    bool physicRagdollEnabled = false;    ///< it has left the vehicle
    bool animatedRagdollEnabled = false;
    bool useCharacterManager = false;
    bool isIgnoreStartingVelocity = false;
    float currentMouseDelta = 0;          ///< horizontal drag while flying
    float performanceFlyBoostMultiplier = 1;
    float kickDelay = 0;
    std::string onTapAnimation;
    engine::Vector3 startingVelocity;
    engine::Ref<engine::Body> ragdollMainRigid;
    engine::Ref<engine::SceneObject> ragdollObject;
    engine::Ref<engine::SceneObject> target;
    engine::Ref<engine::ClipPlayer> anim;
    engine::Ref<RearWheelDrive> rearWheelDrive;

    engine::Vector3 position() const { return ragdollMainRigid ? ragdollMainRigid->Position() : Position(); }
    engine::Vector3 velocity() const { return ragdollMainRigid ? ragdollMainRigid->Velocity() : engine::Vector3(); }

    void SetIgnoreStartVelocity(bool ignore) { isIgnoreStartingVelocity = ignore; }
    void EnableRagdoll(bool enablePhysicRagdoll) { (void)enablePhysicRagdoll; }
    void SetWholeRagdollVelocity(const engine::Vector3& velocity) { (void)velocity; }
    void SetVelocity(float boostFactor) { (void)boostFactor; }
    void SetAnimTransScale(float scale) { (void)scale; }
    void SetCustomAddTorque(const engine::Vector3& low, const engine::Vector3& high) { (void)low, (void)high; }
    void SetCustomAddForce(const engine::Vector3& low, const engine::Vector3& high) { (void)low, (void)high; }
    void SetBoostParameters() {}
    void SetParametersAnim() {}
    void EnableWaterVelocity() {}
    void HandleJump() {}
    void StartDriving() {}
};
