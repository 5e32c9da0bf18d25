#pragma once
#include "sdk/crosspromo/core/TrackingEvents.h"

namespace Quorvane::CrossPromo::Android {

/// Tells the tracking addresses which phone it was, too.
class TrackingEventsAndroid : public TrackingEvents {
public:
    static constexpr const char* GaidKey = "{GAID}";

    using TrackingEvents::TrackingEvents;

protected:
    engine::Map<std::string, std::string> BuildReplaceMap() const override;
};

}  // namespace Quorvane::CrossPromo::Android
