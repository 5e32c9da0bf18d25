/*
 * Holds the places to which a click on a promoted app can lead, one struct per kind of target.
 */
#pragma once
#include <optional>
#include <string>

namespace Quorvane::CrossPromo {

struct CrossPromoAppStoreClickTarget {
    std::string url;
    bool useDefaultPage = false;
    std::string appleId, productPageId;
    bool ignoreWhitelist = false;
};

struct CrossPromoWebTarget {
    std::string url;
    bool ignoreWhitelist = false;
};

struct CrossPromoAndroidTarget {
    std::string url;
    bool useDefaultPage = false;
    // An empty utmSource is replaced by DefaultUtm when the waterfall entry is built.
    std::string bundleId, utmSource;
    bool ignoreWhitelist = false;
};

/// Where a promoted app can be had, as the server sends it.
struct CrossPromoClickTarget {
    std::optional<CrossPromoAppStoreClickTarget> appStore;
    std::optional<CrossPromoWebTarget> web;
    // The three Android stores share one type, so the code that picks a store can treat them
    // alike.
    std::optional<CrossPromoAndroidTarget> googlePlay, amazonStore, samsungStore;
};

}  // namespace Quorvane::CrossPromo
