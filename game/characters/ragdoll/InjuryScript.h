#pragma once
#include "engine/core/Event.h"
#include "engine/core/Static.h"
#include "engine/scene/Component.h"

/// One bone of the rider that can be hit.
class InjuryScript : public engine::Component {
public:
    static inline engine::Static<engine::Event<>> OnBoneHit;
    static inline engine::Static<float> lastHitTime{0.0f};  ///< level time of the last hit
};
