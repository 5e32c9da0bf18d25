#pragma once
#include "engine/core/Event.h"
#include "game/core/flow/SceneSingleton.h"
#include "game/services/bridge/RemoteValue.h"

/// The game's gateway to the SDK.
class TQPluginsBinding : public Utils::SceneSingleton<TQPluginsBinding> {
public:
    enum class BonusType : int32_t {
        none = -1,
        upgrade_engine = 1,
        upgrade_boost = 2,
        upgrade_bonus = 3,
        offline_earnings = 4,
        try_car = 5,
        live_ops_result = 6,
        live_ops_unlocked = 7,
        try_level = 8,
        unlock_level = 10,
        unlock_car = 11,
        specialHit = 16,
        more_income = 17
    };

    static inline engine::Static<engine::Event<>> InitializationEvent, BannerDisplayEvent, BannerHideEvent;
    static inline engine::Static<bool> showInterstitialAd{false}, wasWatchedVideoOnResultPage{false};
    static inline engine::Static<bool> isInterstitialWaitingScreen{false};

    static bool IsReady() { return Utils::RemoteValue::isRemoteConfigReady; }
    static bool IsInReview() { return false; }

    static bool CanTryShowInterstitialAd() { return false; }
    static void IncrementInterstitialShowCounter() {}
    static bool TryShowInterstitialAd(bool) { return false; }
    static bool ShowBanner() { return false; }
    static void HideBanner() {}
    static bool IsVideoAvailable(BonusType) { return false; }
    static void ShowVideo(BonusType) {}
};
