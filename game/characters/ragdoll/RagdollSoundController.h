#pragma once
#include "engine/core/Event.h"
#include "engine/core/Static.h"
#include "engine/scene/Component.h"
#include "game/characters/ragdoll/RagdollController.h"

class SfxManager;

/// Hit sounds of a ragdoll's body part; its presence marks a shape as a part of a ragdoll.
class RagdollSoundController : public engine::Component {
public:
    /// Every contact but those with the vehicle, also outside a run.
    static inline engine::Static<engine::Event<const engine::Contact&>> OnRagollHitEvent;

    float maxHitSoundInterval = 0.15f;  ///< seconds between two sounds
    bool addHitPoints = false;
    engine::Ref<RagdollController> myRagdollController;  ///< none: looked for above on first use

    double allowNextHitSoundTime = 0;      ///< game time
    engine::Vector2 ughRandomPitch{1, 1};  ///< of the groan; the vehicle's from the start on
    bool firstHit = true;                  ///< the clang is still to come

    RagdollController* MyRagdollController() {
        if (!myRagdollController) myRagdollController = Above<RagdollController>();
        return myRagdollController;
    }
    void PlayHitSound(const engine::Contact& contact);

    void OnStart() override;
    void OnContactEnter(const engine::Contact& contact) override { PlayHitSound(contact); }

private:
    void PlayThud(SfxManager& sfx) const;
};
