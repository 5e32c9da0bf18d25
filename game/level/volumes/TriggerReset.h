#pragma once
#include "engine/core/Static.h"
#include "engine/scene/Component.h"

/// A volume that ends the run.
class TriggerReset : public engine::Component {
public:
    static inline engine::Static<bool> isReseted{false};  ///< one has fired in this level
};
