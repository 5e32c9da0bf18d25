#pragma once
#include <optional>
#include <string>
#include <vector>

#include "sdk/crosspromo/core/AdUnit.h"
#include "sdk/crosspromo/waterfall/CrossPromoClickTarget.h"

namespace Quorvane::CrossPromo::WaterfallSource {

struct QueueAsset;

/// How the server names stores, platforms and units.
class CrossPromoWaterfallSourceUtils {
public:
    static constexpr const char* AmazonAppStoreBundleId = "com.amazon.venezia";
    static constexpr const char* GooglePlayStoreBundleId = "com.android.vending";
    static constexpr const char* SamsungGalaxyStoreBundleId = "com.sec.android.app.samsungapps";
    static constexpr const char* HuaweiStoreBundleId = "com.huawei.appmarket";
    static constexpr const char* XiaomiStoreBundleId = "com.xiaomi.market";
    static constexpr const char* AppleAppStoreBundleId = "com.apple.appstore";

    /// The store that this app came from: "android", "amazon" or "ios"; in debug builds also what the settings say.
    static std::string GetPlatformID();
    /// Where clicks can lead on this device.
    static std::vector<std::string> GetSupportedClickTargets();
    static std::string GetAdUnitTypeString(AdUnit adUnit);

    /// An app's page in a store.
    struct StoreTarget {
        CrossPromoAndroidTarget page;
        std::string vendorBundleId;  ///< package of the store
    };
    /// In the store that this app came from, else in Google Play; nothing when it is in neither.
    static std::optional<StoreTarget> FindStoreTarget(const CrossPromoClickTarget& clickTargets,
                                                      const std::string& logPreamble);

    /// The first of a format, whatever its letter case; null without one.
    static const QueueAsset* GetFromAssets(const std::vector<QueueAsset>& assets, const std::string& adUnitFormat);
    /// Package of the store that has installed this app, else of its platform's.
    static std::string GetVendorBundleId();
};

}  // namespace Quorvane::CrossPromo::WaterfallSource
