/*
 * Deals with a tap on Android: it tells of the click, calls the tracking addresses and then picks
 * one destination to open. While the redirects are followed, `MatchStoreUrl` decides which address
 * counts as the store, and that address becomes one of the candidates in `OpenDestination`. An
 * exception on the way is logged and turned into false, so that the next click target is asked.
 */
#include "sdk/crosspromo/tracking/ClickTargetAndroid.h"

#include "engine/core/Describe.h"
#include "engine/device/Device.h"
#include "engine/net/Url.h"
#include "sdk/crosspromo/views/AndroidStore.h"
#include "sdk/foundation/logging/Log.h"

using engine::Device;
using engine::Task;

namespace Quorvane::CrossPromo::Android {

static bool Fail(const std::exception& error) {
    Log::ErrorFormat("[CP] Could not execute target on Android due to exception: {0}", error.what());
    return false;
}

// Host and scheme must match as a whole, the path only at its start: "/store/apps/details" on the
// Play host is a store address, "/about" is not. What can't be parsed is no match.
bool ClickTargetAndroid::MatchStoreUrl(const std::string& url) const {
    const auto parts = engine::Url::Parse(url);
    return parts && (parts->scheme == "https" || parts->scheme == "http") &&
           parts->host == AndroidStore::GooglePlayHost && parts->path.starts_with("/store");
}

Task<bool> ClickTargetAndroid::ExecuteClick(AdUnit adUnit, std::shared_ptr<IAdInfo> adInfo) {
    try {
        (void)ClickTarget::ExecuteClick(adUnit, adInfo);
        // Awaited before anything opens, as the store address found here takes part in the choice.
        OpenDestination(*adInfo, co_await SendClicks(adInfo));
        co_return true;
    } catch (const std::exception& error) {
        co_return Fail(error);
    }
}

// The order is the rule here: the ad's own links win over the store that tracking has found, and
// that one wins over the ad's fixed store address. With none of these, an app that isn't installed
// gets its store page, and an installed one is started.
void ClickTargetAndroid::OpenDestination(const IAdInfo& adInfo, const std::string& storeUrl) {
    if (CanOpen(adInfo.Deeplink())) return Device::OpenUrl(adInfo.Deeplink());
    if (CanOpen(adInfo.DirectClickLink())) return Device::OpenUrl(adInfo.DirectClickLink());
    if (!storeUrl.empty()) return AndroidStore::OpenStore(adInfo.VendorBundleId(), storeUrl, false);
    if (CanOpen(adInfo.StoreUrl())) return Device::OpenUrl(adInfo.StoreUrl());
    if (!adInfo.IsInstalled()) return AndroidStore::OpenStore(adInfo);
    AndroidStore::OpenAppDirectly(adInfo.BundleId());
}

Task<bool> ClickTargetAndroid::ExecuteClick(AdUnit adUnit, std::shared_ptr<IAdInfo> adInfo, std::string appId,
                                            std::vector<std::string> trackingEndpoints) {
    try {
        (void)ClickTarget::ExecuteClick(adUnit, adInfo);
        const std::string storeUrl = co_await SendClicks(trackingEndpoints);
        // Without a store from tracking, the page is built from the id of the tapped app, not from
        // the ad's own bundle id.
        if (storeUrl.empty())
            AndroidStore::OpenStore(appId, adInfo->VendorBundleId(), adInfo->UtmSource());
        else
            AndroidStore::OpenStore(adInfo->VendorBundleId(), storeUrl, false);
        co_return true;
    } catch (const std::exception& error) {
        co_return Fail(error);
    }
}

DESCRIBE(ClickTargetAndroid, IClickTarget) {}

}  // namespace Quorvane::CrossPromo::Android
