#pragma once
#include <string>
#include <vector>

#include "sdk/foundation/config/ConfigNode.h"

namespace Quorvane::GoogleMobileAds {

/// Settings of the network behind the ads inside the game's world.
class GoogleMobileAdsConfigNode : public Quorvane::Config::ConfigNode {
public:
    static constexpr const char* ConfigKey = "GoogleMobileAds";
    static constexpr const char* DefaultNodeFileName = "Google Mobile Ads Config Node";

    bool disableService = false;
    bool registerTestDevices = false;  ///< the Android ones of these
    std::vector<std::string> testAndroidDevices, testIosDevices;
    std::string adMobAppId, admobAppOpenAdId;
    bool delayAppMeasurementInit = false;

    std::string Key() const override { return ConfigKey; }
};

}  // namespace Quorvane::GoogleMobileAds
