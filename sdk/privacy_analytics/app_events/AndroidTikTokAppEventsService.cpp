#include "sdk/privacy_analytics/app_events/AndroidTikTokAppEventsService.h"

#include "engine/core/Describe.h"
#include "engine/device/Java.h"
#include "sdk/foundation/core/ServiceAttributes.h"

using namespace engine;

namespace Quorvane::TikTokAppEvents {

ENUM(TikTokStandardEventName, ACHIEVE_LEVEL, ADD_PAYMENT_INFO, COMPLETE_TUTORIAL, CREATE_GROUP, CREATE_ROLE,
     GENERATE_LEAD, IN_APP_AD_CLICK, IN_APP_AD_IMPR, INSTALL_APP, JOIN_GROUP, LAUNCH_APP, LOGIN, RATE, REGISTRATION,
     SEARCH, SPEND_CREDITS, START_TRIAL, SUBSCRIBE, IMPRESSION_LEVEL_AD_REVENUE, UNLOCK_ACHIEVEMENT);

namespace Android {

static JavaRef Tracker() { return Java::Class("com.halvorn.tiktokappevents.TikTokEventTracker"); }

void AndroidTikTokAppEventsService::TrackCustomEvent(const std::string& eventName, const OptionalText& eventId,
                                                     const std::optional<Map<std::string, std::string>>& parameters) {
    JavaRef map;
    if (parameters) map = Java::New("java.util.HashMap");
    if (parameters)
        for (const auto& [key, value] : *parameters) map.Call("put", key, value);
    Tracker().Call("trackCustomEvent", eventName, eventId, map);
}

void AndroidTikTokAppEventsService::TrackStandardEvent(TikTokStandardEventName eventName, const OptionalText& eventId) {
    Tracker().Call("trackStandardEvent", NameOf(eventName), eventId);
}

DESCRIBE(AndroidTikTokAppEventsService, ITikTokAppEventsService) {
    MARK(RequiredServicesAttribute{"Quorvane.Privacy.IConsentService", "Quorvane.Attribution.IAttributionService"});
}

}  // namespace Android

DESCRIBE(ITikTokAppEventsService, ICoreService) { IS_INTERFACE; }

}  // namespace Quorvane::TikTokAppEvents
