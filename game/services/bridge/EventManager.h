#pragma once
#include <string>

#include "engine/scene/Component.h"

/// Sends analytics events.
class EventManager : public engine::Component {
public:
    enum class EventType : int32_t {
        UPGRADE_ENGINE_FOR_COINS = 0,
        UPGRADE_BOOST_FOR_COINS = 1,
        UPGRADE_BONUS_FOR_COINS = 2,
        LIVE_OPS_RESULT_GET = 4,
        UPGRADE_ENGINE_FOR_VIDEO = 5,
        UPGRADE_BOOST_FOR_VIDEO = 6,
        UPGRADE_BONUS_FOR_VIDEO = 7,
        OFFLINE_EARNINGS_MULTIPLIER = 9,
        OFFLINE_EARNINGS_GET = 10,
        LIVE_OPS_RESULT_MULTIPLIER = 11,
        LEVEL_START = 12,
        LEVEL_END = 13,
        TRY_CAR_FOR_VIDEO = 15,
        SKIP_BUTTON = 20,
        UNLOCK_CAR_FOR_VIDEO = 24
    };

    static void SendEvent(const std::string&) {}
    static void LogGameplayEvent(EventType) {}
    static void LogEventUpgrade(EventType, int) {}
    static void LogCarForVideoEvent(EventType, int) {}
    static void LogButtonEvent(EventType) {}
    static void LogGetCoinsEvent(EventType, int, int) {}
    static void LogCustomEvent(const std::string&) {}
    static void LogCustomAppsflyerEvent(const std::string&) {}
    static void LogGameplayLoop() {}
    static void LogTryLevelForVideoEvent(int) {}
    static void LogUnlockLevelForVideoEvent(int) {}
};
