#pragma once
#include <string>

#include "engine/animation/ClipPlayer.h"
#include "game/characters/ragdoll/StandingRagdoll.h"

/// A bystander that moves about until the vehicle comes, and is there only while it is near.
class RagdollAnimatedController : public StandingRagdoll {
public:
    bool useAnimation = true;
    engine::Ref<engine::ClipPlayer> animationComponent;
    std::vector<std::string> animationsName;

    engine::Ref<engine::Body> rigidBody;                        ///< carries it while it stands
    engine::Ref<engine::Collider> triggerCollider;              ///< the volume that the vehicle enters
    std::vector<engine::Ref<engine::Collider>> activeTriggers;  ///< bones' shapes that are on from the start

    bool checkVisibility = true;     ///< else it is there at first, however far
    float visibilityDistance = 150;  ///< metres
    engine::Ref<engine::Body> ragdollPelvisRigid;

    void CheckVisibility();
    void TryActivateRagdoll();
    void EnableRagdoll() { SetLimp(true); }
    void DisableRagdoll() { SetLimp(false); }

    void OnCreate() override;
    void OnStart() override;
    void OnUpdate() override;
    void OnTriggerEnter(engine::Collider& other) override;

private:
    bool NeedsClip() const;
    void PlayIdle();

    std::string currAnimationName;                    ///< the last one chosen
    double animInterval = 0, visibilityInterval = 0;  ///< level time of the next look
};
