/*
 * Lists the settings of the Google Mobile Ads node for the engine's type description, with
 * ConfigNode as their base.
 */
#include "sdk/ads/google/GoogleMobileAdsConfigNode.h"

#include "engine/core/Describe.h"

namespace Quorvane::GoogleMobileAds {

DESCRIBE(GoogleMobileAdsConfigNode, Quorvane::Config::ConfigNode) {
    FIELDS(disableService, registerTestDevices, testAndroidDevices, testIosDevices, adMobAppId, admobAppOpenAdId,
           delayAppMeasurementInit);
}

}  // namespace Quorvane::GoogleMobileAds
