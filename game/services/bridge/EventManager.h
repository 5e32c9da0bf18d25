#pragma once
#include <string>

#include "engine/scene/Component.h"
#include "game/services/bridge/TQPluginsBinding.h"
#include "sdk/privacy_analytics/analytics/IFirebaseService.h"

/// Sends what the player does to the analytics, and a few of it to the campaign that brought the player.
/// The `Log` operations are silent until remote configuration has been fetched.
class EventManager : public engine::Component {
public:
    /// The member's name is the event's.
    enum class EventType : int32_t {
        UPGRADE_ENGINE_FOR_COINS = 0,
        UPGRADE_BOOST_FOR_COINS = 1,
        UPGRADE_BONUS_FOR_COINS = 2,
        RESULT_GET = 3,
        LIVE_OPS_RESULT_GET = 4,
        UPGRADE_ENGINE_FOR_VIDEO = 5,
        UPGRADE_BOOST_FOR_VIDEO = 6,
        UPGRADE_BONUS_FOR_VIDEO = 7,
        RESULT_MULTIPLIER = 8,
        OFFLINE_EARNINGS_MULTIPLIER = 9,
        OFFLINE_EARNINGS_GET = 10,
        LIVE_OPS_RESULT_MULTIPLIER = 11,
        LEVEL_START = 12,
        LEVEL_END = 13,
        UNLOCKED_NEW_LEVEL = 14,
        TRY_CAR_FOR_VIDEO = 15,
        VIDEO_AD_CLICKED = 16,
        VIDEO_AD_SUCCESS = 17,
        VIDEO_AD_CANCELED = 18,
        VIDEO_AD_FAILED = 19,
        SKIP_BUTTON = 20,
        TRY_LEVEL_FOR_VIDEO = 21,
        VIDEO_BOX_COLLECTED = 22,
        UNLOCK_LEVEL_FOR_VIDEO = 23,
        UNLOCK_CAR_FOR_VIDEO = 24,
        GAMEPLAY_LOOP = 25,
        FORTUNE_WHEEL = 26,
        FORTUNE_WHEEL_COINS = 27,
        FORTUNE_WHEEL_GEMS = 28,
        FORTUNE_WHEEL_VIDEO = 29,
        FORTUNE_WHEEL_VIDEO_SUCCESS = 30,
        FORTUNE_WHEEL_VIDEO_FAIL = 31,
        INT_AD_SHOW = 33,
        INT_AD_SUCCESS = 34,
        INT_AD_FAILED = 35,
        LEVEL_COMPLETED = 36,
        REVIVE = 37
    };
    using Parameters = Quorvane::Firebase::EventParameters;
    using Texts = engine::Map<std::string, std::string>;

    /// At any time.
    static void SendEvent(const std::string& name);
    static void SendEvent(const std::string& name, const Parameters& parameters);
    static void SendAppsFlyerEvent(const std::string& name, const Texts& values);
    /// Remote configuration names the values with which an event also goes to the campaign.
    static bool CanUseAppsFlyerEventForValue(EventType eventType, int triggerValue);

    /// Rewarded videos watched on this install.
    static int VideoSuccessCount();
    static void IncreaseVideoCount(EventType eventType);

    static void LogEventUpgrade(EventType eventType, int upgradeLevel);
    static void LogGetCoinsEvent(EventType eventType, int rewardValue, int multiplier);
    static void LogGameplayEvent(EventType eventType);
    static void LogCarForVideoEvent(EventType eventType, int carID);
    static void LogCarForVideoEvent(EventType eventType, int level, const std::string& carName);
    static void LogTryLevelForVideoEvent(int tryLevelID);
    static void LogUnlockLevelForVideoEvent(int unlockLEvelID);
    static void LogInterstitialAdEvent(EventType eventType);
    static void LogVideoAdEvent(EventType eventType, TQPluginsBinding::BonusType bonusType);
    static void LogSocialButtonEvent(const std::string& socialTypeName);
    static void LogButtonEvent(EventType eventType);
    static void LogVideoBoxCollected(int collectedVideoBox);
    static void LogGameplayLoop();
    static void LogCustomEvent(const std::string& eventName);
    static void LogCustomAppsflyerEvent(const std::string& eventName);

private:
    static void ReportUnlockedLevel(int levelNumber);
    static void LogTessaroweEventy(int levelID, float levelProgress01);

    static inline engine::Static<int> _vsc{-1};  ///< the stored video count; -1 = not read yet
};
