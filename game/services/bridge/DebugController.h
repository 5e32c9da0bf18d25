#pragma once
#include <array>
#include <cstdint>

#include "engine/core/Static.h"

enum class DebugValueType : int32_t { MARKETING_BUILD, HUD_ENABLED, TELEPORT_ENABLED, LENGTH };

/// Debug switches of the process.
class DebugController {
public:
    static inline engine::Static<bool> IsDebugEnabled{false};

    static bool GetDebugValue(DebugValueType valueType) { return valueType == DebugValueType::HUD_ENABLED; }
};
