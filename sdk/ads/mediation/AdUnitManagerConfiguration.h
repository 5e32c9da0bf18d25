#pragma once
#include <cstdint>

namespace Quorvane::Advertisements::Mediation {

/// When the ads of a unit count as loaded.
enum class AdLoadStrategy { ReadyWhenFirst, WaitForAllLoaded };

/// How the mediation's ads are loaded. After a load the weakest ad is asked for again at a higher price.
struct AdUnitManagerConfiguration {
    bool reloadAdsDespiteReady = false;
    bool reloadAdsOnClose = true;    ///< the one just shown
    bool reloadAdsOnFailed = false;  ///< that could not be shown
    AdLoadStrategy loadStrategy = AdLoadStrategy::ReadyWhenFirst;
    uint32_t increaseBidFloorByPercentRewarded = 20;
    uint32_t increaseBidFloorByPercentInterstitial = 15;
    uint32_t numberOfRetriesInterstitial = 1;  ///< failed loads before the price falls
    uint32_t numberOfRetriesRewarded = 1;
    double fixedRevenue = 0.001f;  ///< USD for an impression, presumed of ads that don't tell theirs
    bool verboseAdUnitLogs = false;
};

}  // namespace Quorvane::Advertisements::Mediation
