/*
 * Fills an ad query with what the device and the caller know, and lists the fields of the query
 * for the engine's descriptions. BuildQuery starts from FromDevice and then adds the queue name,
 * the system version and the ad units.
 */
#include "sdk/crosspromo/waterfall/CrossPromoWaterfallQuery.h"

#include "engine/core/Describe.h"
#include "engine/device/Device.h"
#include "sdk/crosspromo/waterfall/CrossPromoWaterfallSourceUtils.h"
#include "sdk/foundation/metadata/SystemLocaleProvider.h"

using engine::Device;

namespace Quorvane::CrossPromo::WaterfallSource {

CrossPromoWaterfallQuery CrossPromoWaterfallQuery::FromDevice(const std::string& appId,
                                                              const std::string& advertisingId,
                                                              const std::optional<std::string>& idfv) {
    CrossPromoWaterfallQuery query;
    query.productId = appId;
    // One id goes out under both names, so the two can't differ.
    query.idfa = query.gaid = advertisingId;
    query.idfv = idfv;
    // The region stands for the country as well; no separate country is looked up.
    query.userCountry = query.userRegion = Metadata::SystemLocaleProvider::RegionInfo();
    // The screen size is cut to whole pixels, so 1079.6 would become 1079.
    query.resolution = {int32_t(Device::facts.screenSize.x), int32_t(Device::facts.screenSize.y)};
    query.osType = CrossPromoWaterfallSourceUtils::GetPlatformID();
    query.supportedClickTargets = CrossPromoWaterfallSourceUtils::GetSupportedClickTargets();
    query.deviceModel = Device::facts.model;
    return query;
}

DESCRIBE(CrossPromoWaterfallQuery::Resolution) {
    FIELDS(width, height);
}
DESCRIBE(CrossPromoWaterfallQuery) {
    FIELDS(productId, queueName, idfa, idfv, gaid, userCountry, userRegion, resolution, osType, osVersion, deviceMemory,
           userAgent, supportedClickTargets, adUnits, deviceModel);
}

}  // namespace Quorvane::CrossPromo::WaterfallSource
