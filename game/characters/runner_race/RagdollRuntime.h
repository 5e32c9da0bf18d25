#pragma once
#include <utility>
#include <vector>

#include "engine/math/Curve.h"
#include "engine/physics/Body.h"

namespace engine {
class CharacterController;
class StatePlayer;
}  // namespace engine
class ThirdPersonController;

/// Lets a runner fall limp for a moment and get up again. Sits on the runner's root; the bones below carry kinematic
/// bodies whose shapes are off while the runner is animated.
class RagdollRuntime : public engine::Component {
public:
    engine::Ref<engine::SceneObject> bonesRoot;  ///< root of the skeleton

    float velocityImpulseMultiplier = 0.35f;   ///< share of the runner's velocity that pushes the ragdoll, N s
    bool distributeImpulseToAllBodies = true;  ///< else to the hips only
    bool useStiffenPhase = true;               ///< a short lift after a blend
    float stiffenTime = 0.15f;                 ///< seconds
    engine::Curve liftCurve = engine::Curve::Flat({{0, 0}, {0.3f, 0.06f}, {1, 0}});  ///< metres over the share of it
    bool disableRootMotionTemporarily = true;                                        ///< after a blend
    float rootMotionOffTime = 0.2f;                                                  ///< seconds
    std::string resumeStateName;   ///< animation state after a blend; empty: none
    float resumeCrossfade = 0.1f;  ///< share of that state
    int resumeLayer = 0;

    /// Falls limp now and gets up after so many seconds on the ground.
    void Stumble(float duration);
    /// Gets up at once.
    void StopStumble();

    void EnableRagdoll(const engine::Vector3& worldVelocityIfKnown);
    /// Back to the animation at once, where the runner's root is. Not for one that has reached the finish.
    void DisableRagdoll();
    /// Back to the animation where the body lies, in the pose from before the fall.
    void DisableRagdollWithBlend(float blendTime);
    void ApplyVelocityImpulse(const engine::Vector3& velWS);
    /// Of the root's body, if it moves freely.
    engine::Vector3 GuessWorldVelocity() const;

    void OnCreate() override;
    void OnContactEnter(const engine::Contact& contact) override;

private:
    /// A bone's body as it was set up; it was kinematic.
    struct RbState {
        engine::Ref<engine::Body> rb;
        bool detectCollisions;
        engine::Interpolation interpolation;
        engine::Detection collisionDetectionMode;
    };
    struct LocalBoneSnapshot {
        engine::Ref<engine::SceneObject> t;
        engine::Vector3 lp;
        engine::Quaternion lr;
    };

    void CollectColliders();
    void CacheInitialStates();
    void EnableAllColliders(bool state) const;
    void RestoreNonRagdollColliders() const;
    void RestoreBodies() const;
    void RestoreRootBody() const;
    void StopBodies() const;

    void TakePreRagdollLocalSnapshot();
    void BlendPose(float share) const;
    engine::SceneObject& HipsOrRoot() const;
    engine::Body* HipsBody() const;

    engine::Routine StumbleCor(float duration, engine::Vector3 velocity);
    engine::Routine BlendLocalsToSnapshot(float blendTime, engine::Vector3 from, engine::Vector3 to);
    engine::Routine PostBlendRecovery();

    engine::Ref<engine::StatePlayer> animator;
    engine::Ref<engine::CharacterController> characterController;
    engine::Ref<engine::Body> rootRb;
    engine::Ref<ThirdPersonController> myTPC;

    // As they were set up
    bool animatorInitiallyEnabled = false, animatorInitialRootMotion = false, ccInitiallyEnabled = false;
    bool rootRbInitiallyKinematic = false, rootRbInitialDetectCollisions = false;
    std::vector<engine::Ref<engine::Collider>> ragdollColliders;
    std::vector<std::pair<engine::Ref<engine::Collider>, bool>> nonRagdollColliders;  ///< and whether they were on
    std::vector<RbState> ragdollRbInitialStates;

    // From before the fall
    std::vector<LocalBoneSnapshot> preRagdollLocalPose;
    engine::Vector3 preRagdollRootPosWS, preHipsPosWS;

    bool inStumble = false;  ///< until a second after getting up
};
