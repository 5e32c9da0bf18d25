#pragma once
#include <string>
#include <vector>

#include "engine/core/Types.h"
#include "sdk/ads/mediation/AdUnitManagerConfiguration.h"
#include "sdk/foundation/config/ConfigNode.h"

namespace Quorvane::Advertisements::Mediation {

/// A network that the mediation may ask; for build tools.
struct AdapterUseChoice {
    std::string adapterName;
    bool use = true, isRequired = false, isDefault = false;
};

/// Identifiers of the mediation's ads, separated by commas.
struct AdUnitsConfiguration {
    std::string interstitialIds, rewardedIds, bannerIds;
};

/// Players whose ads earn up to a price belong to a segment.
struct DynamicSegment {
    std::string segmentName;
    double appleThreshold = 0, androidThreshold = 0;  ///< USD for a thousand impressions
};

/// Settings of the ads that come through the mediation.
class MediationConfigNode : public Quorvane::Config::ConfigNode {
public:
    static constexpr const char* ConfigKey = "MediationConfigNode";

    std::vector<AdapterUseChoice> appleAdapters, androidAdapters;
    std::string appKey = "invalid";      ///< the app's name with the mediation
    std::string adMobAppId = "invalid";  ///< for display
    std::string segmentName = "istestwithbid";
    bool enableTestSuite = true;
    bool enableMediationLogs = false;
    std::string serviceId = "4ejreT286";  ///< the mediation's entry in the consent platform
    bool shouldTrackNetworkState = true;
    bool automaticRewardedLoading = true;
    bool startMediationOnInitialization = true;  ///< else with the first preparation
    bool interstitialDynamicSegmentation = false;
    bool rewardedDynamicSegmentation = false;
    AdUnitsConfiguration adUnitsConfiguration;
    AdUnitManagerConfiguration adUnitManagerConfiguration;
    std::vector<DynamicSegment> dynamicSegments{
        {"HighestValuable", 300, 300}, {"HigherValuable", 130, 150}, {"HighValuable", 70, 90}, {"Valuable", 50, 60},
        {"LowValuable", 30, 30},       {"LowerValuable", 20, 20},    {"LowestValuable", 0, 0}};

    std::string Key() const override { return ConfigKey; }
    /// Puts the segments into order and warns when no ad has an identifier.
    bool Validate() override;

    /// At least one, perhaps empty. Throws std::invalid_argument for a kind of ad that the mediation doesn't have.
    std::vector<std::string> GetAdUnitIds(const engine::Type& adResultType) const;
};

}  // namespace Quorvane::Advertisements::Mediation
