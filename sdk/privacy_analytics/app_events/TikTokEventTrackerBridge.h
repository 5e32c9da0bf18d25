/*
 * Offers static functions that send one event each, custom ones under a free name and standard
 * ones by enumerator.
 */
#pragma once
#include "sdk/privacy_analytics/app_events/ITikTokAppEventsService.h"

namespace Quorvane::TikTokAppEvents::Android {

/// Hands events to the phone's library.
class TikTokEventTrackerBridge {
public:
    using OptionalText = ITikTokAppEventsService::OptionalText;
    using Parameters = ITikTokAppEventsService::Parameters;

    // Without parameters no map is made, which differs from passing an empty one.
    static void TrackCustomEvent(const std::string& eventName, const OptionalText& eventId,
                                 const std::optional<Parameters>& parameters);
    static void TrackStandardEvent(TikTokStandardEventName eventName, const OptionalText& eventId);
};

}  // namespace Quorvane::TikTokAppEvents::Android
