#pragma once
#include "engine/core/Static.h"
#include "engine/scene/Component.h"

/// Steers the racer sideways by dragging.
class TransformMoveOnInput : public engine::Component {
public:
    static inline engine::Static<bool> CanMove{false};
};
