#pragma once
#include <vector>

#include "engine/physics/Body.h"
#include "engine/physics/Joints.h"

/// A pose of a limb, seen from its parent.
struct TransContainer {
    engine::Vector3 localPosition;
    engine::Quaternion localRotation;
};

/// A limb with the poses it can be folded into.
struct RagdollPart {
    float mass = 1;
    bool isRigidbody = false, isCharacterjoint = false;
    engine::Ref<engine::SceneObject> tran, anchor;
    engine::Ref<engine::Body> rigid;
    engine::Ref<engine::CharacterJoint> joint;
    TransContainer transStarting, transCurlUp, transRollUp, transStar, transSplit;
};

/// Folds a ragdoll into a star while the player holds the screen.
class RagdollRotationHandler : public engine::Component {
public:
    engine::Ref<engine::Body> pelvis;
    std::vector<RagdollPart> ragdollParts;
    engine::Ref<engine::SceneObject> rollupCollider, starCollider;  ///< shapes of the folded figure

    void OnCreate() override;
    void OnUpdate() override;

private:
    void FoldIntoStar() const;
    void BecomeStar() const;
    void Unfold() const;
    static void SetLimb(const RagdollPart& part, bool on);
    void SetPelvis(float mass, bool solid) const;

    bool wasHeld = false;  ///< a finger that was down before the ragdoll appeared counts from its first frame
};
