/*
 * Opens pages of other apps and reports what came of it. A page opened through DisplayAppPage is
 * remembered as a pending visit; when the application returns, ApplicationPaused decides whether
 * the visit counted, raises the matching events and clears it. Interstitials and videos share one
 * set of functions, which receive the strings, state and events of their place in a NoFillSlot.
 * The state is static, so one visit at a time can be pending.
 */
#include "game/services/promotion/DisplayAppController.h"

#include "engine/core/Clock.h"
#include "engine/device/Device.h"
#include "engine/text/Parse.h"
#include "game/core/flow/GameManager.h"
#include "game/core/utils/OutsideLink.h"
#include "game/services/bridge/EventManager.h"
#include "game/services/promotion/DisplayAppCrossPromo.h"
#include "game/services/promotion/DisplayAppCrossPromoConfig.h"
#include "game/services/promotion/DisplayAppPanel.h"
#include "game/services/promotion/DisplayAppPauseHelper.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/privacy_analytics/remote_config/IFirebaseRemoteConfigService.h"

using namespace engine;

// Gives nothing until the service exists, is initialized and has loaded its values, so early
// callers get their defaults. The text is copied out, so callers hold no pointer into the
// service's map.
static std::optional<std::string> FindRemoteValue(const std::string& key) {
    auto* service = Core::GetService<Quorvane::Firebase::IFirebaseRemoteConfigService>();
    if (!service || !service->IsRemoteConfigInitialized() || !service->IsRemoteConfigLoaded()) return {};
    const auto values = service->RemoteConfig();
    const std::string* found = values ? values->Find(key) : nullptr;
    return found ? std::optional(*found) : std::nullopt;
}

bool DisplayAppController::GetParameter(const std::string& key, bool defaultValue) {
    const auto text = FindRemoteValue(key);
    // Text that can't be read as a bool gives the default too, just like a missing key.
    return text ? ParseBool(*text).value_or(defaultValue) : defaultValue;
}
std::string DisplayAppController::GetParameter(const std::string& key, const std::string& defaultValue) {
    // An empty text counts as found and replaces the default.
    return FindRemoteValue(key).value_or(defaultValue);
}
void DisplayAppController::SendEvent(const std::string& name, const Quorvane::Firebase::EventParameters& parameters) {
    EventManager::SendEvent(name, parameters);
}

std::string DisplayAppController::GetAppID(DisplayAppEnumType displayApp) {
    const auto& ids = DisplayAppCrossPromoConfig::Instance()->android_displayAppID;
    // The enum's number is the index, so the order of the ids must follow the enum. Numbers beyond
    // the list give an empty id.
    return size_t(displayApp) < ids.size() ? ids[size_t(displayApp)] : "";
}

void DisplayAppController::DisplayAppPage(DisplayAppEnumType displayApp, const std::string& campaignName) {
    // A pending visit turns away a new one, which would otherwise overwrite its id before the
    // return has been judged.
    if (displayApp == DisplayAppEnumType::NONE || !currentOpeningCrossPromoID.empty()) return;
    const std::string typeID = NameOf(displayApp), packageID = GetAppID(displayApp);
    // The string argument picks the overload that looks only in the catalogue; the enum overload
    // further down looks at the edition's links first.
    std::string link = DisplayAppCrossPromo::GetCrossPromoUrl(typeID, campaignName);
    // The catalogue has no link to an app that is switched off, the edition may have one of its own.
    if (link.empty()) link = DisplayAppCrossPromo::GetCrossPromoUrl(displayApp, campaignName);
    if (!link.empty()) {
        // Once there is a link, the store page is not tried, even if the link doesn't open.
        OpenLink(typeID, link);
        return;
    }
    if (packageID.empty()) return;
    const std::string address = OutsideLink::StorePage(GetParameter("DISPLAY_APP_PAGE_URL", std::string()),
                                                       DisplayAppCrossPromoConfig::Instance()->storeHost, packageID);
    // Sent at the click, and only for a store page. The event for a visit that counted comes later
    // from ApplicationPaused, for links as well.
    if (OpenForVisit(typeID, address)) SendVisitEvent("DISPLAY_APP_CLICKED", typeID);
}

bool DisplayAppController::DisplayAppPage(const std::string& typeID, const std::string& campaignName) {
    if (!currentOpeningCrossPromoID.empty() || typeID.empty()) return false;
    const std::string link = DisplayAppCrossPromo::GetCrossPromoUrl(typeID, campaignName);
    return !link.empty() && OpenLink(typeID, link);
}

bool DisplayAppController::OpenLink(const std::string& typeID, const std::string& link) {
    return OpenForVisit(typeID, GetParameter("_GAME_CROSSPROMO_URL_" + typeID, link));
}

bool DisplayAppController::OpenForVisit(const std::string& typeID, const std::string& address) {
    // Nothing is stored before the page has opened, so a failed try leaves no pending visit to
    // block the next.
    if (!OutsideLink::Open(address)) return false;
    currentOpeningCrossPromoID = typeID;
    openingAcceptTime = Clock::RealTime() + waitingInBackgroundToAccept;
    // The previous token is given up before a new one is taken, so that a return is not handled
    // twice.
    DisplayAppPauseHelper::ApplicationPausedEvent.Unsubscribe(visitCheck.Value());
    visitCheck = DisplayAppPauseHelper::ApplicationPausedEvent.Subscribe(&ApplicationPaused);
    return true;
}

void DisplayAppController::ApplicationPaused(bool paused) {
    if (paused) {
        // The wait starts anew when the application goes to the background: paused at second 100,
        // it counts on a return from second 103 on. The time set at opening applies if no pause is
        // reported.
        openingAcceptTime = Clock::RealTime() + waitingInBackgroundToAccept;
        return;
    }
    DisplayAppPauseHelper::ApplicationPausedEvent.Unsubscribe(visitCheck.Value());
    if (currentOpeningCrossPromoID.empty()) return;
    const std::string typeID = currentOpeningCrossPromoID;
    // Both conditions are judged at the return: five seconds away but offline is reported as a
    // failed visit.
    const bool counts = Clock::RealTime() >= openingAcceptTime && Device::IsOnline();
    if (counts) SendVisitEvent("CROSSPROMO_APP_CLICKED", typeID);
    // An id that is no name in the enum raises only the events that carry the string.
    if (const auto app = Parse<DisplayAppEnumType>(typeID))
        (counts ? AppDisplayedEvent : AppFailDisplayedEvent).Raise(*app);
    (counts ? AppDisplayedIDEvent : AppFailDisplayedIDEvent).Raise(typeID);
    // Cleared after the events, so a listener that calls DisplayAppPage from within them is still
    // turned away.
    currentOpeningCrossPromoID.clear();
}

void DisplayAppController::SendVisitEvent(const char* name, const std::string& typeID) {
    auto* game = GameManager::Instance();
    // Without a game manager the count is sent as 0.
    const std::string gamesPlayed = std::to_string(game ? game->AttemptsCounter() : 0);
    SendEvent(name, {{"APP_NAME", typeID}, {"GAMES_PLAYED", gamesPlayed}});
}

// The values must stand in the order of NoFillSlot's fields. The ids, flags and events are bound
// as references to static members, so changes made through this short-lived object last.
DisplayAppController::NoFillSlot DisplayAppController::Interstitial() {
    return {"_GAME_CROSSPROMO_INT_URL_", "INT_AD_CP_MULTIPROJ_OPENED",  "INT_AD_CP_MULTIPROJ_SUCCESS",
            currentInterstitialID,       canSendInterstitialClickEvent, InterstitialDisplayEvent,
            InterstitialClickEvent,      InterstitialCloseEvent};
}
DisplayAppController::NoFillSlot DisplayAppController::Video() {
    return {"_GAME_CROSSPROMO_RV_URL_",
            "VIDEO_AD_CP_MULTIPROJ_OPENED",
            "VIDEO_AD_CP_MULTIPROJ_SUCCESS",
            currentVideoID,
            canSendVideoClickEvent,
            VideoDisplayEvent,
            VideoClickEvent,
            VideoCloseEvent};
}

bool DisplayAppController::TryShowInterstitial() {
    const bool shows = DisplayAppPanel::TryShowInterstitial(&InterstitialClickAction, &InterstitialCloseAction);
    // Only after the panel has agreed, so a refused showing raises no display event and doesn't
    // rearm the click event.
    if (shows) BeginShowing(Interstitial());
    return shows;
}
bool DisplayAppController::TryShowRewardVideo() {
    const bool shows = DisplayAppPanel::TryShowRewardVideo(&VideoClickAction, &VideoCloseAction);
    if (shows) BeginShowing(Video());
    return shows;
}
bool DisplayAppController::DisplayAppPageForInterstitial(const DisplayAppEntry& entry,
                                                         const std::string& campaignName) {
    return OpenFrom(Interstitial(), entry, campaignName);
}
bool DisplayAppController::DisplayAppPageForRewardVideo(const DisplayAppEntry& entry, const std::string& campaignName) {
    return OpenFrom(Video(), entry, campaignName);
}

void DisplayAppController::BeginShowing(const NoFillSlot& slot) {
    // The slot is const, but its members are references, so the state behind them can still be
    // changed.
    slot.canSendClickEvent = true;
    slot.displayed.Raise();
}

bool DisplayAppController::OpenFrom(const NoFillSlot& slot, const DisplayAppEntry& entry,
                                    const std::string& campaignName) {
    const DisplayAppEntry running = DisplayAppCrossPromoConfig::Instance()->CurrentAppSettingsInfo();
    const std::string link = DisplayAppCrossPromo::GetGenericCrossPromoUrl(running, entry, campaignName);
    // The link is also empty when either entry is null, so this test has to come before the
    // pointers are used.
    if (link.empty() || !OutsideLink::Open(GetParameter(slot.urlKey + entry->AppTypeID, link))) return false;
    currentAppID = running->AppTypeID;
    // Both ids are kept for the events of this slot. No visit becomes pending here, so
    // ApplicationPaused doesn't judge a page opened this way.
    slot.openedID = entry->AppTypeID;
    return true;
}

void DisplayAppController::Click(const NoFillSlot& slot) {
    // Reads and clears the flag in one step: the first click of a showing is reported to
    // analytics, further ones only raise the event for listeners.
    if (std::exchange(slot.canSendClickEvent, false)) SendSlotEvent(slot.openedEvent, slot);
    slot.clicked.Raise();
}

void DisplayAppController::Close(const NoFillSlot& slot) {
    // Must come before End, which clears the opened id that this event carries. If no page was
    // opened, that id is sent empty.
    SendSlotEvent(slot.successEvent, slot);
    End(slot);
}

void DisplayAppController::End(const NoFillSlot& slot) {
    slot.openedID.clear();
    slot.closed.Raise();
}

void DisplayAppController::SendSlotEvent(const char* name, const NoFillSlot& slot) {
    SendEvent(name, {{"CURRENT_APP", currentAppID.Value()}, {"OPENED_APP", slot.openedID}});
}
