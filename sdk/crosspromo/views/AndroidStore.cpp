/*
 * Builds links to app stores and hands them to the Java class that opens them. The vendor's bundle
 * id chooses the form of the link. The `OpenStore` overloads end in `Open`, which decides between
 * a web page in the editor, the native store on Android and a mere log entry elsewhere.
 */
#include "sdk/crosspromo/views/AndroidStore.h"

#include "engine/device/Device.h"
#include "engine/device/Java.h"
#include "engine/net/Url.h"
#include "sdk/crosspromo/waterfall/CrossPromoWaterfallSourceUtils.h"
#include "sdk/foundation/core/Platform.h"
#include "sdk/foundation/logging/Log.h"

using engine::Device;
using engine::Java;
using Utils = Quorvane::CrossPromo::WaterfallSource::CrossPromoWaterfallSourceUtils;

namespace Quorvane::CrossPromo::Android {

static engine::JavaRef Store() {
    return Java::Class("com.halvorn.crosspromotion.Store");
}

std::string AndroidStore::GetStoreLink(const std::string& bundleId, const std::string& vendorBundleId,
                                       const std::string& utmSource) {
    // Unescaping first keeps an escaped source from being escaped twice: "a%26b" becomes "a&b" and
    // then "a%26b" again, where escaping alone would give "a%2526b". A plain "a&b" ends up the
    // same.
    const std::string source = engine::Url::Escape(engine::Url::Unescape(utmSource));  // it may come escaped
    // The source rides along behind the id: "com.example.app" with source "x" gives
    // "com.example.app&utm_source=x". Without a source the parameter is left out.
    const std::string app = source.empty() ? bundleId : bundleId + "&utm_source=" + source;
    const auto page = [&](const char* host, const char* path) {
        return std::string("https://").append(host).append(path).append(app);
    };
    if (vendorBundleId == Utils::AmazonAppStoreBundleId) return page(AmazonHost, "/gp/mas/dl/android?p=");
    if (vendorBundleId == Utils::GooglePlayStoreBundleId) return page(GooglePlayHost, "/store/apps/details?id=");
    if (vendorBundleId == Utils::SamsungGalaxyStoreBundleId) return "samsungapps://ProductDetail/" + app;
    throw std::invalid_argument("Store no supported! Vendor bundle id: " + vendorBundleId + ".");
}

/// Only phones have stores; the editor shows the web page.
template <class GetLink, class OpenOnPhone>
static void Open(GetLink getLink, OpenOnPhone openOnPhone) {
    // Tested before the platform, so the editor gets the web page whichever platform it reports.
    if (Device::facts.inEditor) {
        Log::Info("[CP] A web page is opened instead of the native store.");
        Device::OpenUrl(getLink());
    } else if (Device::facts.platform == engine::Platform::Android) {
        openOnPhone(getLink());
    } else {
        Log::WarningFormat("[CP] On Android platform native store would be opened. Not supported here. Platform: {0}",
                           Platform::CurrentPlatformName());
    }
}

void AndroidStore::OpenStore(const IAdInfo& adInfo) {
    OpenStore(adInfo.BundleId(), adInfo.VendorBundleId(), adInfo.UtmSource());
}

void AndroidStore::OpenStore(const std::string& bundleId, const std::string& vendorBundleId,
                             const std::string& utmSource) {
    Log::InfoFormat("[CP] Opening using store details {0}", bundleId);
    // The link is built only where it is used. A vendor that `GetStoreLink` doesn't know therefore
    // throws in the editor and on Android, but elsewhere only the warning is logged.
    Open([&] { return GetStoreLink(bundleId, vendorBundleId, utmSource); },
         [&](const std::string& link) { Store().Call("Open", vendorBundleId, link); });
}

// Told from the overload above by the type of the third argument alone. The first one is the
// vendor here, not the app, and the link is passed on unchanged.
void AndroidStore::OpenStore(const std::string& vendorBundleId, const std::string& deeplink, bool overlayMode) {
    Log::InfoFormat("[CP] Opening using deeplink {0}", deeplink);
    Open([&] { return deeplink; },
         [&](const std::string& link) {
             Store().Call("OpenDeeplinkWithIntent", vendorBundleId, link, overlayMode, Device::facts.packageId);
         });
}

// Goes straight to the Java class, without the choice of platform that `Open` makes, so it is for
// Android phones only.
void AndroidStore::OpenAppDirectly(const std::string& bundleId) {
    Store().Call("OpenAppDirectly", bundleId);
}

}  // namespace Quorvane::CrossPromo::Android
