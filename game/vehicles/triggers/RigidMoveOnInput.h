#pragma once
#include "engine/core/Static.h"
#include "engine/scene/Component.h"

/// Moves the vehicle sideways by dragging.
class RigidMoveOnInput : public engine::Component {
public:
    static inline engine::Static<bool> CanMove{false};
};
