#pragma once
#include "sdk/crosspromo/core/TrackingEvents.h"

namespace Quorvane::CrossPromo::Android {

/// The one that is found on these phones.
class TrackingEventsAndroid : public TrackingEvents {
public:
    static constexpr const char* GaidKey = "{GAID}";

    using TrackingEvents::TrackingEvents;
};

}  // namespace Quorvane::CrossPromo::Android
