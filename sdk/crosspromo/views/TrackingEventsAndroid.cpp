#include "sdk/crosspromo/views/TrackingEventsAndroid.h"

#include "engine/core/Describe.h"
#include "sdk/crosspromo/core/CrossPromoService.h"
#include "sdk/foundation/core/Core.h"

namespace Quorvane::CrossPromo::Android {

engine::Map<std::string, std::string> TrackingEventsAndroid::BuildReplaceMap() const {
    auto map = TrackingEvents::BuildReplaceMap();
    const auto* crossPromo = Core::GetService<CrossPromoService>();
    map[GaidKey] = crossPromo ? crossPromo->CachedAdvertisingId() : "";
    map[OsVersionKey] = OsVersion();
    return map;
}

DESCRIBE(TrackingEventsAndroid, TrackingEvents) {}

}  // namespace Quorvane::CrossPromo::Android
