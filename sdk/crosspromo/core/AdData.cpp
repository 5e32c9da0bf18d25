/*
 * Turns a waterfall entry from the server into an ad and answers questions about the creative it
 * currently shows. FromWaterfallEntry copies the fields once; after that RotateContent moves the
 * index, and the readiness, kind and tracking answers all go through CurrentContent. An ad thus
 * changes its answers when it rotates or when a download fills in the LocalUri of an asset.
 */
#include "sdk/crosspromo/core/AdData.h"

#include "engine/net/Url.h"

using engine::Url;

namespace Quorvane::CrossPromo {

static constexpr const char* GooglePlayBundleId = "com.android.vending";

std::shared_ptr<AdData> AdData::FromWaterfallEntry(const WaterfallEntry& entry) {
    const auto ad = std::make_shared<AdData>();
    ad->internalIdentifier = entry.internalId;
    ad->name = entry.displayName;
    ad->contents = entry.contents;
    ad->creationId = entry.creationId;
    ad->mediaType = entry.mediaType;
    ad->appStoreProductPageId = entry.appStoreProductPageId;
    ad->alternativeClickUrl = entry.alternativeClickUrl;
    ad->bundleId = entry.bundleId;
    // An entry that names no vendor is taken to belong to Google Play.
    ad->vendorBundleId = entry.vendorBundleId.empty() ? GooglePlayBundleId : entry.vendorBundleId;
    ad->appStoreId = entry.appStoreId;
    ad->useDefaultPage = entry.useDefaultPage;
    ad->storeUrl = entry.storeUrl;
    ad->webUrl = entry.webUrl;
    ad->utmSource = entry.utmSource;
    ad->campaignId = entry.campaignId;
    ad->creativeId = entry.creativeId;
    ad->creativeName = entry.creativeName;
    ad->ignoreWhitelist = entry.ignoreWhitelist;
    ad->deeplink = entry.deeplink;
    ad->directClickLink = entry.directClickLink;
    ad->impressionUrlsRaw = entry.impressionUrls;
    ad->clickUrlsRaw = entry.clickUrls;

    // An entry may give bare addresses instead of contents. They become a single creative, so the
    // rest of the class needs no second case. A missing video key leaves an empty RemoteUri, which
    // IsReady takes as nothing to load.
    if (ad->contents.empty() && !entry.contentAssetsUrl.IsEmpty()) {
        const std::string* video = entry.contentAssetsUrl.Find(Content::VideoAssetKey);
        ad->contents.emplace_back(std::make_shared<Asset>(Asset{.RemoteUri = entry.hostAssetUrl}),
                                  std::make_shared<Asset>(Asset{.RemoteUri = video ? *video : ""}));
    }
    return ad;
}

void AdData::RotateContent() {
    // Three creatives go 0, 1, 2, 0. The check for empty also prevents a division by zero.
    if (!contents.empty()) ContentIndex = (ContentIndex + 1) % int32_t(contents.size());
}

const Content* AdData::CurrentContent() const {
    // Points into the vector, so it holds only while contents is left unchanged.
    return contents.empty() ? nullptr : &contents[ContentIndex];
}

static bool IsReady(const std::shared_ptr<Asset>& asset) {
    return !asset || asset->RemoteUri.empty() || !asset->LocalUri.empty();
}

bool AdData::HostAssetReady() const {
    const Content* content = CurrentContent();
    // An ad without any creative counts as ready; who needs a file must also check that there is
    // an address, as AdQueue::Test does.
    return !content || IsReady(content->HtmlAsset());
}

bool AdData::ContentAssetReady() const {
    const Content* content = CurrentContent();
    return !content || IsReady(content->VideoAsset());
}

bool AdData::IsSplit() const {
    const Content* content = CurrentContent();
    return content && content->IsSplitAd();
}

bool AdData::IsMoreGames() const {
    const Content* content = CurrentContent();
    return content && content->IsMoreGames();
}

std::string AdData::AdditionalAssetParams() const {
    const Content* content = CurrentContent();
    const auto video = content ? content->VideoAsset() : nullptr;
    if (!video || !video->AssetInfo) return "";
    // Begins with "&" because it extends a query that the address must already have. Id 7 and name
    // "a b" give "&af_ad_id=7&af_ad=" and the escaped name.
    std::string params = "&";
    return params.append(AssetIdParam)
        .append("=")
        .append(Url::Escape(video->AssetInfo->assetId))
        .append("&")
        .append(AssetUnitFormatParam)
        .append("=")
        .append(Url::Escape(video->AssetInfo->originalName));
}

static std::vector<std::string> WithParams(std::vector<std::string> urls, const std::string& params) {
    // Works on a copy, so the raw lists stay as they came and repeated calls do not add the
    // parameters twice.
    for (std::string& url : urls) url += params;
    return urls;
}

std::vector<std::string> AdData::ClickUrls() const {
    return WithParams(clickUrlsRaw, AdditionalAssetParams());
}
std::vector<std::string> AdData::ImpressionUrls() const {
    return WithParams(impressionUrlsRaw, AdditionalAssetParams());
}

}  // namespace Quorvane::CrossPromo
