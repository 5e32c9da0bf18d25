#pragma once
#include "engine/core/Static.h"
#include "engine/scene/Component.h"

/// What all doctor mini-games share.
class MiniGameBase : public engine::Component {
public:
    static inline engine::Static<float> collectedReward{0.0f};
    static inline engine::Static<float> MiniGameProgress{0.0f};  ///< 1 when completed
};
