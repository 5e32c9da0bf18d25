#pragma once
#include "engine/core/Static.h"
#include "engine/scene/Component.h"

/// The finish of a level that the vehicle drives into.
class FinishTarget : public engine::Component {
public:
    static inline engine::Static<bool> IsDone{false};       ///< the finish was reached
    static inline engine::Static<bool> IsShredding{false};  ///< the shredder still works
};
