#pragma once
#include <string>
#include <vector>

#include "engine/core/Containers.h"
#include "sdk/crosspromo/core/AdUnit.h"
#include "sdk/crosspromo/core/Content.h"

namespace Quorvane::CrossPromo {

/// One promoted app as a waterfall source hands it to an ad unit. Absent texts, lists and maps are empty.
struct WaterfallEntry {
    std::string internalId;       ///< of the promoted app
    std::string targetPlacement;  ///< the queue it belongs to
    std::string hostAssetUrl;
    engine::Map<std::string, std::string> contentAssetsUrl;  ///< addresses by asset key, of sources without contents
    std::vector<Content> contents;
    std::string displayName, creationId, mediaType, appStoreProductPageId, appStoreId, alternativeClickUrl, bundleId;
    std::string vendorBundleId;  ///< package of the store
    bool useDefaultPage = false;
    std::string storeUrl, webUrl, utmSource;
    std::vector<std::string> impressionUrls, clickUrls;
    CrossPromo::AdUnit adUnit = AdUnit::EmbeddedSquare;
    std::string campaignId, creativeId, creativeName;
    bool ignoreWhitelist = false;  ///< offered although the app is installed
    std::string directClickLink, deeplink;
};

}  // namespace Quorvane::CrossPromo
