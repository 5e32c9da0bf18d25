#pragma once
#include <array>
#include <cstdint>

#include "engine/core/Event.h"
#include "engine/core/Static.h"

/// What testers and marketing captures switch.
enum class DebugValueType : int32_t {
    MARKETING_BUILD,  ///< no ads, cleaner screens
    HUD_ENABLED,
    TELEPORT_ENABLED,
    LENGTH  ///< their number
};

/// Debug switches of the process.
class DebugController {
public:
    static inline engine::Static<engine::Event<DebugValueType, bool>> DebugValueChangedEvent;
    static inline engine::Static<engine::Event<bool>> DebugStateChangedEvent;
    static inline engine::Static<bool> IsDebugEnabled{false};  ///< short timers for testers

    static bool GetDebugValue(DebugValueType valueType);
    static void SetDebugValue(DebugValueType valueType, bool value);
    /// Ends the debug mode and tells every listener the present values.
    static void Init();
    static void ChangeDebugState(bool state);
    /// Neither a marketing build nor a hidden HUD: ads may show.
    static bool AllowsAds() {
        return !GetDebugValue(DebugValueType::MARKETING_BUILD) && GetDebugValue(DebugValueType::HUD_ENABLED);
    }

private:
    using Values = std::array<bool, size_t(DebugValueType::LENGTH)>;
    static inline engine::Static<Values> debugValues{Values{false, true, false}};
};
