#pragma once
#include "engine/core/Static.h"
#include "engine/scene/Component.h"

/// The finish flag of a 2D level: the higher the car hits it, the more stars it gives.
class FinishFlag2D : public engine::Component {
public:
    static inline engine::Static<int> ReachedStars{0};  ///< 0..3
};
