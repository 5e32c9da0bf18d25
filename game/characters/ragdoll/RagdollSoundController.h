#pragma once
#include "engine/core/Event.h"
#include "engine/core/Static.h"
#include "engine/scene/Component.h"
#include "game/characters/ragdoll/RagdollController.h"

namespace engine {
struct Contact;
}

/// Hit sounds of a ragdoll's body part; its presence marks a shape as a part of a ragdoll.
class RagdollSoundController : public engine::Component {
public:
    static inline engine::Static<engine::Event<const engine::Contact&>> OnRagollHitEvent;

    bool addHitPoints = false;

    RagdollController* MyRagdollController() {
        if (!controller) controller = Above<RagdollController>();
        return controller;
    }

private:
    engine::Ref<RagdollController> controller;
};
