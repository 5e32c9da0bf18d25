#pragma once
#include <string>

#include "engine/core/Event.h"
#include "engine/core/Static.h"
#include "game/services/promotion/DisplayAppEnumType.h"

/// Opens the pages of the maker's other apps.
class DisplayAppController {
public:
    /// The player came back from the page of this app.
    static inline engine::Static<engine::Event<DisplayAppEnumType>> AppDisplayedEvent;
    // An app in place of an interstitial or video that isn't ready.
    static inline engine::Static<engine::Event<>> InterstitialDisplayEvent, InterstitialClickEvent,
        InterstitialCloseEvent, VideoDisplayEvent, VideoClickEvent, VideoCloseEvent;

    static bool TryShowInterstitial() { return false; }
    static bool TryShowRewardVideo() { return false; }

    static void DisplayAppPage(DisplayAppEnumType displayApp, const std::string& campaignName) {
        (void)displayApp, (void)campaignName;
    }
};
