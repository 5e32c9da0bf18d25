#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "sdk/crosspromo/core/WaterfallEntry.h"

namespace Quorvane::CrossPromo {

/// One ad of a placement's queue. The queue owns it; downloads and shown ads refer to it, too.
class AdData {
public:
    static constexpr const char* AssetIdParam = "af_ad_id";
    static constexpr const char* AssetUnitFormatParam = "af_ad";

    std::string internalIdentifier, name;
    std::vector<Content> contents;  ///< stays as it is once the ad is made
    int32_t ContentIndex = 0;
    std::string creationId, mediaType, appStoreProductPageId, alternativeClickUrl, bundleId, vendorBundleId, appStoreId;
    bool useDefaultPage = false;
    std::string storeUrl, webUrl, utmSource;
    CrossPromo::AdUnit adUnit = AdUnit::EmbeddedSquare;  ///< nobody fills or reads it
    std::string campaignId, creativeId, creativeName;
    bool ignoreWhitelist = false;
    std::string deeplink, directClickLink;
    std::vector<std::string> impressionUrlsRaw, clickUrlsRaw;  ///< as they came

    static std::shared_ptr<AdData> FromWaterfallEntry(const WaterfallEntry& entry);

    /// The next creative is shown from now on.
    void RotateContent();
    const Content* CurrentContent() const;  ///< null without any
    /// Its file is on the device, or there is none to load.
    bool HostAssetReady() const;
    bool ContentAssetReady() const;
    bool IsSplit() const;
    bool IsMoreGames() const;

    std::string AdditionalAssetParams() const;
    std::vector<std::string> ClickUrls() const;
    std::vector<std::string> ImpressionUrls() const;
};

}  // namespace Quorvane::CrossPromo
