#pragma once
#include "sdk/crosspromo/core/IAdInfo.h"

namespace Quorvane::CrossPromo::Android {

/// Opens stores and apps. What the phone refuses is thrown.
class AndroidStore {
public:
    static constexpr const char* GooglePlayHost = "store.example.org";
    static constexpr const char* AmazonHost = "amazon-store.example.org";

    /// Throws `std::invalid_argument` for a store that it does not know.
    static std::string GetStoreLink(const std::string& bundleId, const std::string& vendorBundleId,
                                    const std::string& utmSource);

    /// The app's page.
    static void OpenStore(const IAdInfo& adInfo);
    static void OpenStore(const std::string& bundleId, const std::string& vendorBundleId, const std::string& utmSource);
    /// A literal would count as a bool.
    static void OpenStore(const std::string& bundleId, const std::string& vendorBundleId, const char* utmSource) {
        OpenStore(bundleId, vendorBundleId, std::string(utmSource));
    }
    /// A link into a store.
    static void OpenStore(const std::string& vendorBundleId, const std::string& deeplink, bool overlayMode);

    static void OpenAppDirectly(const std::string& bundleId);
};

}  // namespace Quorvane::CrossPromo::Android
