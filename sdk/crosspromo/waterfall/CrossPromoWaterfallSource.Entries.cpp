/*
 * Turns one promoted app from a server queue into a WaterfallEntry, or into nothing when it can't
 * be shown. ConvertToWaterfallEntry runs the checks, asks BuildContents for the creatives that
 * suit the unit, and copies links, ids and tracking addresses. BuildContents picks files by format
 * through FindAssets and joins them into contents with Framed, Paired and AddPages. BuildContents
 * reads configNode without a check, so it must be set, which ProcessQueueResponse makes sure of
 * before any item is converted.
 */
#include <algorithm>

#include "engine/device/Device.h"
#include "sdk/crosspromo/waterfall/CrossPromoWaterfallSource.h"
#include "sdk/crosspromo/waterfall/CrossPromoWaterfallSourceUtils.h"
#include "sdk/foundation/logging/Log.h"

using engine::Orientation;

/// From what the server says of a promoted app to what an ad unit needs.
namespace Quorvane::CrossPromo::WaterfallSource {

using Assets = std::vector<std::shared_ptr<Asset>>;
using Formats = std::vector<std::string_view>;

static bool IsLandscape(Orientation orientation) {
    return orientation == Orientation::LandscapeLeft || orientation == Orientation::LandscapeRight;
}

// The size decides first: 1920 by 1080 is landscape, 1080 by 1920 is not. Only a square screen
// falls through to the orientations, and there the device's own orientation counts just when the
// app may rotate to landscape.
static bool IsScreenLandscape() {
    const engine::DeviceFacts& facts = engine::Device::facts;
    if (facts.screenSize.x != facts.screenSize.y) return facts.screenSize.x > facts.screenSize.y;
    const bool turnsWithDevice = facts.rotatesToLandscapeLeft || facts.rotatesToLandscapeRight;
    return IsLandscape(facts.screenOrientation) || (turnsWithDevice && IsLandscape(facts.deviceOrientation));
}

/// All of the first format that the app has any of.
static Assets FindAssets(const QueueItem& item, const Formats& formats) {
    Assets found;
    // The order of formats is a ranking. With two HD banners and one SD banner in the item, only
    // the two HD ones come back, because the search stops after the first format with a match.
    for (const std::string_view format : formats) {
        for (const QueueAsset& asset : item.assets)
            if (asset.adUnitFormat == format)
                found.push_back(
                    std::make_shared<Asset>(Asset{"", asset.url,
                                                  AssetInfo{asset.adUnitFormat, asset.assetId, asset.originalName,
                                                            asset.size, asset.isSplitScreen, asset.isMoreGames}}));
        if (!found.empty()) break;
    }
    return found;
}

/// Each file in a page of its own; null: without a page.
static std::vector<Content> Framed(const Assets& assets, const std::string* pageUrl) {
    std::vector<Content> contents;
    for (const auto& asset : assets)
        contents.emplace_back(pageUrl ? std::make_shared<Asset>(Asset{.RemoteUri = *pageUrl}) : nullptr, asset);
    return contents;
}

// Pairs by position: three pages and two videos give two contents, and the third page is left out.
// Both lists keep the order of the item's assets, so that order decides which page goes with which
// video. If either list is empty, so is the result.
static std::vector<Content> Paired(const Assets& pages, const Assets& videos) {
    std::vector<Content> contents;
    for (size_t i = 0; i < std::min(pages.size(), videos.size()); ++i) contents.emplace_back(pages[i], videos[i]);
    return contents;
}

/// Pages that need no video.
static void AddPages(std::vector<Content>& contents, const Assets& pages, bool AssetInfo::*isWanted) {
    // AssetInfo is dereferenced without a check, which holds for pages from FindAssets because it
    // fills AssetInfo in each asset that it makes.
    for (const auto& page : pages)
        if (*page->AssetInfo.*isWanted) contents.emplace_back(page, nullptr);
}

std::vector<Content> CrossPromoWaterfallSource::BuildContents(const QueueItem& item, AdUnit adUnit) const {
    // The orientation is read once, when the lambda is made, so pages and videos are chosen for
    // the same one. A landscape screen falls back to portrait files; a portrait screen never gets
    // landscape ones.
    const auto turned = [&, isLandscape = IsScreenLandscape()](const char* landscape, const char* portrait) {
        return FindAssets(item, isLandscape ? Formats{landscape, portrait} : Formats{portrait});
    };
    switch (adUnit) {
        case AdUnit::EmbeddedSquare:
            return Framed(FindAssets(item, {EmbeddedVideoFormat}), nullptr);
        case AdUnit::Banner:
            return Framed(FindAssets(item, {HdBannerFormat, SdBannerFormat}), &configNode->bannerHtmlContainer);
        case AdUnit::InteractiveIcon:
            return Framed(
                FindAssets(item, {GifInteractiveIconsFormat, BigInteractiveIconsFormat, SmallInteractiveIconsFormat}),
                &configNode->bannerHtmlContainer);
        case AdUnit::Interstitial: {
            const Assets pages = turned(HtmlInterstitialFormatLandscape, HtmlInterstitialFormat);
            auto contents = Paired(pages, turned(VideoInterstitialFormatLandscape, VideoInterstitialFormat));
            // Flagged pages come after the pairs, and a page may appear in both. Two pages and one
            // video, with the second page flagged isMoreGames, give the first page with the video
            // and then the second page alone.
            AddPages(contents, pages, &AssetInfo::isSplitScreen);
            AddPages(contents, pages, &AssetInfo::isMoreGames);
            return contents;
        }
        case AdUnit::Rewarded: {
            const Assets pages = turned(HtmlRewardedFormatLandscape, HtmlRewardedFormat);
            auto contents = Paired(pages, turned(VideoRewardedFormatLandscape, VideoRewardedFormat));
            AddPages(contents, pages, &AssetInfo::isSplitScreen);
            return contents;
        }
        // An empty list for the remaining units makes ConvertToWaterfallEntry skip the item.
        default:
            return {};
    }
}

// Background clicks are all collected, but there is room for just one foreground link. Clicks A in
// the background, then B and C in the foreground, leave A in clickUrls and B in directClickLink,
// while C is dropped.
static void AddTracking(WaterfallEntry& entry, const CrossPromoAnalytics& analytics) {
    for (const auto& item : analytics.onImpression) entry.impressionUrls.push_back(item.uri);
    for (const auto& item : analytics.onClick) {
        if (!item.openInForeground)
            entry.clickUrls.push_back(item.uri);
        else if (entry.directClickLink.empty())
            entry.directClickLink = item.uri;
    }
}

std::optional<WaterfallEntry> CrossPromoWaterfallSource::ConvertToWaterfallEntry(const QueueItem& item, AdUnit adUnit,
                                                                                 const std::string& waterfallId,
                                                                                 const std::string& queueName) const {
    // This goes before the check for assets because such an item has no id or name that a log line
    // could show.
    if (item.assets.empty() && item.productId.empty() && item.productName.empty()) {
        Log::WarningFormat("{0} Malformed ad during processing. Queue returned missing element.", LogPreamble);
        return {};
    }
    if (item.assets.empty()) {
        Log::WarningFormat(
            "{0} Malformed ad during processing id: {1}. The ad does not contain assets, therefore it cannot be "
            "displayed and will be skipped.",
            LogPreamble, item.productId);
        return {};
    }
    WaterfallEntry entry;
    entry.contents = BuildContents(item, adUnit);
    // Having assets isn't enough: none may be in a format of this unit, or a page may lack both a
    // video and a flag that lets it stand alone.
    if (entry.contents.empty()) {
        Log::WarningFormat(
            "{0} The entry does not have video content! The entry will be skipped. ProductName: {1}. ProductId: {2} ",
            LogPreamble, item.productName, item.productId);
        return {};
    }
    // One invalid content rejects the whole item, even if its other contents could be shown.
    if (!std::ranges::all_of(entry.contents, &Content::IsValid)) {
        Log::WarningFormat(
            "{0} The entry has malformed data. The entry will be skipped. ProductName: {1}. ProductId: {2}",
            LogPreamble, item.productName, item.productId);
        return {};
    }
    const auto store = CrossPromoWaterfallSourceUtils::FindStoreTarget(item.clickTargets, LogPreamble);
    if (!store) {
        Log::ErrorFormat(
            "{0} There is missing a click target. The entry will be skipped! ProductName: {1}. ProductId: {2}",
            LogPreamble, item.productName, item.productId);
        return {};
    }

    AddTracking(entry, item.analytics);
    entry.adUnit = adUnit;
    entry.campaignId = waterfallId;
    entry.targetPlacement = queueName;
    entry.displayName = item.productName;
    entry.mediaType = "app";
    entry.creativeId = item.creativeId;
    entry.creativeName = item.creativeName;
    entry.deeplink = item.deeplink;
    // The same address serves as the page of the banner contents in BuildContents.
    if (adUnit == AdUnit::Banner) entry.creationId = configNode->bannerHtmlContainer;
    // The App Store page id and the web address are copied whenever the server sends them,
    // whichever store was chosen above.
    if (item.clickTargets.appStore) entry.appStoreProductPageId = item.clickTargets.appStore->productPageId;
    if (item.clickTargets.web) entry.webUrl = item.clickTargets.web->url;
    entry.internalId = entry.bundleId = store->page.bundleId;
    entry.vendorBundleId = store->vendorBundleId;
    entry.useDefaultPage = store->page.useDefaultPage;
    entry.storeUrl = store->page.url;
    entry.utmSource = store->page.utmSource.empty() ? DefaultUtm : store->page.utmSource;
    entry.ignoreWhitelist = store->page.ignoreWhitelist;
    return entry;
}

}  // namespace Quorvane::CrossPromo::WaterfallSource
