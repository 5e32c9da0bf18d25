#pragma once
#include "engine/core/Static.h"
#include "engine/scene/Component.h"

/// The tablet on which the player draws the ramp.
class LineCreator : public engine::Component {
public:
    static inline engine::Static<bool> RevertLastLinesAndCreateIt{false};  ///< the stored line may come back
};
