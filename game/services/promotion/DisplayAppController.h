#pragma once
#include <string>

#include "engine/core/Event.h"
#include "engine/core/Static.h"
#include "game/services/promotion/DisplayAppCrossPromoInfo.h"
#include "sdk/privacy_analytics/analytics/IFirebaseService.h"

/// Promotes the maker's other apps: opens their pages, notices whether the player really went there, and fills the
/// places of interstitials and rewarded videos when no ad is ready.
class DisplayAppController {
public:
    static constexpr double waitingInBackgroundToAccept = 3;  ///< seconds

    // The player came back from the page of this app, having been there or not. The second two carry its type id.
    static inline engine::Static<engine::Event<DisplayAppEnumType>> AppDisplayedEvent, AppFailDisplayedEvent;
    static inline engine::Static<engine::Event<const std::string&>> AppDisplayedIDEvent, AppFailDisplayedIDEvent;
    // An app in place of an interstitial or video that isn't ready.
    static inline engine::Static<engine::Event<>> InterstitialDisplayEvent, InterstitialClickEvent,
        InterstitialCloseEvent, VideoDisplayEvent, VideoClickEvent, VideoCloseEvent;

    static bool IsCrossPromoEnabled() { return !GetParameter("_GAME_CROSSPROMO_DISABLED", true); }
    static bool IsCrossPromoNoFillEnabled() { return !GetParameter("_GAME_CROSSPROMO_NOFILL_DISABLED", false); }
    // As the SDK's own service has the values now.
    static bool GetParameter(const std::string& key, bool defaultValue);
    static std::string GetParameter(const std::string& key, const std::string& defaultValue);
    // The last default is for authoring tools: the game ignores it.
    static bool GetParameter(const std::string& key, bool defaultValue, bool) {
        return GetParameter(key, defaultValue);
    }
    static std::string GetParameter(const std::string& key, const std::string& defaultValue, const std::string&) {
        return GetParameter(key, defaultValue);
    }
    static std::string GetParameter(const std::string& key, const char* defaultValue, const char* = "") {
        return GetParameter(key, std::string(defaultValue));
    }
    static void SendEvent(const std::string& name, const Quorvane::Firebase::EventParameters& parameters);

    /// Package id for want of a link; may be empty.
    static std::string GetAppID(DisplayAppEnumType displayApp);
    /// Nothing while the player hasn't come back from another one.
    static void DisplayAppPage(DisplayAppEnumType displayApp, const std::string& campaignName);
    /// The same with a link that tells who sent the player; false when none was opened.
    static bool DisplayAppPage(const std::string& typeID, const std::string& campaignName);
    static void ApplicationPaused(bool paused);

    /// True: it shows, and the close event will follow.
    static bool TryShowInterstitial();
    static bool DisplayAppPageForInterstitial(const DisplayAppEntry& entry, const std::string& campaignName);
    static void InterstitialClickAction(const DisplayAppEntry&) { Click(Interstitial()); }
    static void InterstitialCloseAction(const DisplayAppEntry&) { Close(Interstitial()); }
    static bool TryShowRewardVideo();
    static bool DisplayAppPageForRewardVideo(const DisplayAppEntry& entry, const std::string& campaignName);
    static void VideoClickAction(const DisplayAppEntry&) { Click(Video()); }
    static void VideoCloseAction(const DisplayAppEntry&) { Close(Video()); }
    // Closed without a word to analytics.
    static void EDITOR_InterstitialClose(const DisplayAppEntry&) { End(Interstitial()); }
    static void EDITOR_VideoCloseAction(const DisplayAppEntry&) { End(Video()); }

private:
    /// One of the two places of ads.
    struct NoFillSlot {
        const char *urlKey, *openedEvent, *successEvent;
        std::string& openedID;    ///< the app whose page was opened from it; may be empty
        bool& canSendClickEvent;  ///< the next tap is the first of this showing
        engine::Event<>&displayed, &clicked, &closed;
    };
    static NoFillSlot Interstitial();
    static NoFillSlot Video();
    static void BeginShowing(const NoFillSlot& slot);
    static bool OpenFrom(const NoFillSlot& slot, const DisplayAppEntry& entry, const std::string& campaignName);
    static void Click(const NoFillSlot& slot);
    static void Close(const NoFillSlot& slot);
    static void End(const NoFillSlot& slot);
    static void SendSlotEvent(const char* name, const NoFillSlot& slot);

    /// Remote configuration may name another address, also an empty one: then nothing opens.
    static bool OpenLink(const std::string& typeID, const std::string& link);
    /// False when the address may not be opened.
    static bool OpenForVisit(const std::string& typeID, const std::string& address);
    static void SendVisitEvent(const char* name, const std::string& typeID);

    static inline engine::Static<std::string> currentAppID;
    static inline engine::Static<std::string> currentOpeningCrossPromoID;  ///< whose visit is pending; empty = none
    static inline engine::Static<double> openingAcceptTime{0.0};           ///< real time from which on a return counts
    static inline engine::Static<engine::Event<bool>::Token> visitCheck{engine::Event<bool>::Token(0)};
    static inline engine::Static<std::string> currentInterstitialID, currentVideoID;
    static inline engine::Static<bool> canSendInterstitialClickEvent{false}, canSendVideoClickEvent{false};
};
