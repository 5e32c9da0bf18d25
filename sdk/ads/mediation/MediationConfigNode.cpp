/*
 * Brings the mediation's settings into shape and splits the lists of ad identifiers. Validate
 * orders the segments and reports when there are no identifiers, but leaves the verdict to the
 * base class. GetAdUnitIds picks a list by the type of the ad's result and cuts it at the commas.
 * The descriptions at the end list the settings by name.
 */
#include "sdk/ads/mediation/MediationConfigNode.h"

#include "engine/core/Describe.h"
#include "engine/text/Trimmed.h"
#include "sdk/ads/core/AdResults.h"
#include "sdk/foundation/logging/Log.h"

namespace Quorvane::Advertisements::Mediation {

bool MediationConfigNode::Validate() {
    // Descending, so with the default segments 300 comes first and 0 last; segments with equal
    // thresholds keep their configured order.
    std::ranges::stable_sort(dynamicSegments, std::greater(), &DynamicSegment::appleThreshold);
    const auto& [interstitialIds, rewardedIds, bannerIds] = adUnitsConfiguration;
    // One filled list is enough to stay silent, and the error doesn't change the returned value.
    if (interstitialIds.empty() && rewardedIds.empty() && bannerIds.empty())
        Log::Error(
            "[Mediation] no identifiers are set, ads will not work! Please use Halvorn IDs Importer to fetch updated "
            "identifiers. If this error persist, please contact ids team.");
    return ConfigNode::Validate();
}

std::vector<std::string> MediationConfigNode::GetAdUnitIds(const engine::Type& adResultType) const {
    const bool isKnown = adResultType.Is<IRewardedAdResult>() || adResultType.Is<IInterstitialAdResult>() ||
                         adResultType.Is<IBannerAdResult>();
    // Checked first, because the choice below takes whatever is neither rewarded nor interstitial
    // for a banner.
    if (!isKnown) throw std::invalid_argument("Invalid type provided " + adResultType.name);
    const std::string& ids = adResultType.Is<IRewardedAdResult>()       ? adUnitsConfiguration.rewardedIds
                             : adResultType.Is<IInterstitialAdResult>() ? adUnitsConfiguration.interstitialIds
                                                                        : adUnitsConfiguration.bannerIds;
    std::vector<std::string> pieces;
    size_t start = 0;
    // For "a, b,,c" the loop adds a, b and an empty piece, and c is left for the line after it.
    for (size_t comma; (comma = ids.find(',', start)) != std::string::npos; start = comma + 1)
        pieces.push_back(engine::Trimmed(std::string_view(ids).substr(start, comma - start)));
    // The whole text when it has no comma. After a trailing comma start equals the length, which
    // substr allows, and the piece is empty.
    pieces.push_back(engine::Trimmed(std::string_view(ids).substr(start)));
    return pieces;
}

ENUM(AdLoadStrategy, ReadyWhenFirst, WaitForAllLoaded);

DESCRIBE(AdapterUseChoice) {
    FIELDS(adapterName, use, isRequired, isDefault);
}
DESCRIBE(AdUnitsConfiguration) {
    FIELDS(interstitialIds, rewardedIds, bannerIds);
}
DESCRIBE(DynamicSegment) {
    FIELDS(segmentName, appleThreshold, androidThreshold);
}
DESCRIBE(AdUnitManagerConfiguration) {
    FIELDS(reloadAdsDespiteReady, reloadAdsOnClose, reloadAdsOnFailed, loadStrategy, increaseBidFloorByPercentRewarded,
           increaseBidFloorByPercentInterstitial, numberOfRetriesInterstitial, numberOfRetriesRewarded, fixedRevenue,
           verboseAdUnitLogs);
}
DESCRIBE(MediationConfigNode, Quorvane::Config::ConfigNode) {
    FIELDS(appleAdapters, androidAdapters, appKey, adMobAppId, segmentName, enableTestSuite, enableMediationLogs,
           serviceId, shouldTrackNetworkState, automaticRewardedLoading, startMediationOnInitialization,
           interstitialDynamicSegmentation, rewardedDynamicSegmentation, adUnitsConfiguration,
           adUnitManagerConfiguration, dynamicSegments);
}

}  // namespace Quorvane::Advertisements::Mediation
