#pragma once
#include "engine/core/Static.h"
#include "engine/scene/Component.h"

/// The opening of a run in which something strikes the rider off.
class AnimationBeginningGame : public engine::Component {
public:
    /// The tap, the hit, and just before loose props fly off.
    static inline engine::Static<engine::Event<>> OnAnimationStarting, OnAnimationEnded, OnRigidReleased;
};
