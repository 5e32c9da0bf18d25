/*
 * Holds the settings that the trackers start from: switches for click events and dynamic revenue,
 * and the revenue thresholds for each receiver. BusinessLogicService looks the node up by its key
 * and passes it to each tracker, at first alone and later together with the remote values.
 */
#pragma once
#include "sdk/foundation/config/ConfigNode.h"
#include "sdk/privacy_analytics/business_logic/ThresholdCalculatorConfiguration.h"

namespace Quorvane::BusinessLogic::Configuration {

/// Which campaigns hear of what. "Mmp" is the attribution service.
class BusinessLogicConfigNode : public Quorvane::Config::ConfigNode {
public:
    static constexpr const char *ConfigKey = "businessLogic", *DefaultNodeFileName = "Business Logic Config Node";

    // If false, the service never asks for the remote config service, and the values of this node
    // stand alone.
    bool importFirebaseConfig = true;  ///< remote values override what follows
    bool facebookMediationClickedEvents = false, mmpMediationClickedEvents = false,
         tiktokMediationClickedEvents = false;
    bool useDynamicRevenueFb = false, useDynamicRevenueMmp = false, useDynamicRevenueTikTok = false;
    bool facebookCrossPromotionClickedEvents = false, mmpCrossPromotionClickedEvents = false,
         tikTokCrossPromotionClickedEvents = false;

    // Of all ads so far.
    ThresholdCalculatorConfiguration firebaseAdRevenueThresholds{{0, 0.1f, 0.2f, 0.3f, 0.4f, 0.5f, 1, 2}, true};
    ThresholdCalculatorConfiguration mmpAdRevenueThresholds{{0, 0.3f, 0.4f, 0.5f, 0.7f, 1, 2}, false};
    ThresholdCalculatorConfiguration facebookAdRevenueThresholds{
        {0, 0.1f, 0.2f, 0.3f, 0.4f, 0.5f, 0.6f, 0.7f, 0.8f, 0.9f, 1, 1.5f, 2, 2.5f, 3, 3.5f, 4, 4.5f, 5, 10, 20, 50},
        true};
    // Starts as a copy of the Facebook thresholds. Members are initialized in the order of their
    // declaration, so this one has to stay below facebookAdRevenueThresholds.
    ThresholdCalculatorConfiguration tikTokAdRevenueThresholds = facebookAdRevenueThresholds;
    // Of all purchases so far.
    ThresholdCalculatorConfiguration mmpIapRevenueThresholds{{0}, false}, facebookIapRevenueThresholds{{0}, false},
        tikTokIapRevenueThresholds{{0}, false};

    std::string Key() const override { return ConfigKey; }
    bool Validate() override;
};

}  // namespace Quorvane::BusinessLogic::Configuration
