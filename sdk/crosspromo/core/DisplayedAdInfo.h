#pragma once
#include <memory>

#include "sdk/crosspromo/core/IAdInfo.h"
#include "sdk/crosspromo/core/TrackingEvents.h"

namespace Quorvane::CrossPromo {

/// One ad as one showing of it sees it. A value: copies keep their own flags and texts, and share the apps clicked, the
/// tracking events and the ad.
struct DisplayedAdInfo : IAdInfo {
    std::string placementIdentifier;  ///< as asked for, also when another queue served it
    std::string creationId, promotedAppId, promotedAppName;
    std::vector<std::string> clickTrackingUrls, impressionTrackingUrls;
    std::shared_ptr<CrossPromo::TrackingEvents> trackingEvents;  ///< may be null
    std::string directClickLink, deeplink;
    std::string promotedMediaType, appStoreProductPageId, alternativeClickUrl, bundleId, vendorBundleId, appStoreId;
    bool useDefaultPage = false;
    std::string storeUrl, webUrl, utmSource;
    bool alreadyClicked = false, alreadyImpressed = false;
    std::shared_ptr<std::set<std::string>> alreadyClickedSplit = std::make_shared<std::set<std::string>>();
    std::string additionalAssetParams, schemaUri;
    bool isInstalled = false, isSplitAd = false, isMoreGames = false;
    std::shared_ptr<AdData> adData;

    static DisplayedAdInfo FromAdData(const std::shared_ptr<AdData>& adData, const std::string& placement);

    /// For others: what they set stays with them.
    std::shared_ptr<IAdInfo> Copy() const { return std::make_shared<DisplayedAdInfo>(*this); }
    /// For a click, which counts from now on.
    std::shared_ptr<IAdInfo> CopyForClick() {
        auto copy = Copy();
        alreadyClicked = true;
        return copy;
    }
    /// All fields, for debugging.
    std::string ToString() const;

    std::vector<std::string> Clicks() const override;
    std::vector<std::string> Impressions() const override;

    std::set<std::string>& AlreadyClickedSplit() const override { return *alreadyClickedSplit; }
    bool IsInstalled() const override { return isInstalled; }
    void SetIsInstalled(bool now) override { isInstalled = now; }
    const std::string& WebUrl() const override { return webUrl; }
    const std::string& StoreUrl() const override { return storeUrl; }
    bool AlreadyClicked() const override { return alreadyClicked; }
    void SetAlreadyClicked(bool now) override { alreadyClicked = now; }
    ITrackingEvents* TrackingEvents() const override { return trackingEvents.get(); }
    const std::string& PlacementIdentifier() const override { return placementIdentifier; }
    const std::string& AppStoreId() const override { return appStoreId; }
    const std::string& SchemaUri() const override { return schemaUri; }
    void SetSchemaUri(const std::string& now) override { schemaUri = now; }
    bool AlreadyImpressed() const override { return alreadyImpressed; }
    void SetAlreadyImpressed(bool now) override { alreadyImpressed = now; }
    const std::string& PromotedAppId() const override { return promotedAppId; }
    const std::string& BundleId() const override { return bundleId; }
    const std::string& VendorBundleId() const override { return vendorBundleId; }
    const std::string& UtmSource() const override { return utmSource; }
    const std::string& AppStoreProductPageId() const override { return appStoreProductPageId; }
    const std::string& DirectClickLink() const override { return directClickLink; }
    const std::string& Deeplink() const override { return deeplink; }
};

}  // namespace Quorvane::CrossPromo
