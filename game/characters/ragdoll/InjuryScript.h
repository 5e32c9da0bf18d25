#pragma once
#include "engine/core/Event.h"
#include "engine/core/Static.h"
#include "engine/render/MeshRenderer.h"
#include "engine/scene/Component.h"
#include "game/characters/ragdoll/BoneTypes.h"

class RagdollSkeleton;

/// One bone of the ragdoll that may break when it hits something.
class InjuryScript : public engine::Component {
public:
    static inline engine::Static<engine::Event<>> OnBoneHit;  ///< any bone's hit during a run, broken or not
    static inline engine::Static<float> lastHitTime{0.0f};    ///< level time of the last hit, plus a second

    BoneTypes boneType = BoneTypes::None;
    engine::Ref<engine::MeshRenderer> boneMesh;    ///< its picture inside the body
    float probability = 1;                         ///< that a hit breaks it, 0..1
    engine::Ref<RagdollSkeleton> ragdollSkeleton;  ///< none: the one above

    bool isBlinking = false;  ///< it has just been broken
    bool isBroken = false;

    /// Breaks it if the skeleton allows.
    void WasInjury();

    void OnCreate() override;
    void OnContactEnter(const engine::Contact& contact) override;

private:
    bool CanBreak() const;
};
