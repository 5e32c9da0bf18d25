/*
 * Calls the Java tracker class once for each event and keeps no state between the calls.
 */
#include "sdk/privacy_analytics/app_events/TikTokEventTrackerBridge.h"

#include "engine/core/Enums.h"
#include "engine/device/Java.h"

using namespace engine;

namespace Quorvane::TikTokAppEvents::Android {

static JavaRef Tracker() {
    return Java::Class("com.halvorn.tiktokappevents.TikTokEventTracker");
}

void TikTokEventTrackerBridge::TrackCustomEvent(const std::string& eventName, const OptionalText& eventId,
                                                const std::optional<Parameters>& parameters) {
    // Stays an empty reference when no parameters are given; parameters that are given but empty
    // become an empty HashMap instead.
    JavaRef map;
    if (parameters) {
        map = Java::New("java.util.HashMap");
        for (const auto& [key, value] : *parameters) map.Call("put", key, value);
    }
    Tracker().Call("trackCustomEvent", eventName, eventId, map);
}

void TikTokEventTrackerBridge::TrackStandardEvent(TikTokStandardEventName eventName, const OptionalText& eventId) {
    // The enumerator's name is what is sent: LOGIN goes out as "LOGIN".
    Tracker().Call("trackStandardEvent", NameOf(eventName), eventId);
}

}  // namespace Quorvane::TikTokAppEvents::Android
