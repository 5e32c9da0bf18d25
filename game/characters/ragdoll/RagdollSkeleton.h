#pragma once
#include "engine/core/Event.h"
#include "engine/core/Static.h"
#include "engine/scene/Component.h"
#include "game/characters/ragdoll/BoneTypes.h"

/// The rider's skeleton, whose bones break.
class RagdollSkeleton : public engine::Component {
public:
    static inline engine::Static<engine::Event<BoneTypes>> BoneInjuredEvent;
    static inline engine::Static<bool> isSkeleton{false};     ///< the skeleton view is on
    static inline engine::Static<bool> WasSlowMotion{false};  ///< the slow motion of this run has been used
};
