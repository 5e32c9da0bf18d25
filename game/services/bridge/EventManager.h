#pragma once
#include <string>

#include "engine/scene/Component.h"

/// Sends analytics events.
class EventManager : public engine::Component {
public:
    enum class EventType : int32_t {
        LIVE_OPS_RESULT_GET = 4,
        OFFLINE_EARNINGS_MULTIPLIER = 9,
        OFFLINE_EARNINGS_GET = 10,
        LIVE_OPS_RESULT_MULTIPLIER = 11,
        LEVEL_START = 12,
        LEVEL_END = 13,
        SKIP_BUTTON = 20
    };

    static void LogGameplayEvent(EventType) {}
    static void LogButtonEvent(EventType) {}
    static void LogGetCoinsEvent(EventType, int, int) {}
    static void LogCustomEvent(const std::string&) {}
    static void LogCustomAppsflyerEvent(const std::string&) {}
    static void LogGameplayLoop() {}
    static void LogTryLevelForVideoEvent(int) {}
    static void LogUnlockLevelForVideoEvent(int) {}
};
