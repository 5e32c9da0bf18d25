#pragma once
#include "engine/core/Static.h"
#include "engine/scene/Component.h"

/// Spikes that hold and end whatever falls onto them.
class SpikesTrigger : public engine::Component {
public:
    static inline engine::Static<bool> IsOnSpikes{false};
};
