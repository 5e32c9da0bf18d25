/*
 * Checks the business logic settings and describes their fields to the engine, so a field added to
 * the class in the header has to be named here as well.
 */
#include "sdk/privacy_analytics/business_logic/BusinessLogicConfigNode.h"

#include "engine/core/Describe.h"

namespace Quorvane::BusinessLogic::Configuration {

bool BusinessLogicConfigNode::Validate() {
    // The loop goes over pointers because a braced list of the objects would hold copies, and
    // Validate would then work on those instead of the members. The base class alone decides the
    // result.
    for (auto* thresholds : {&firebaseAdRevenueThresholds, &mmpAdRevenueThresholds, &facebookAdRevenueThresholds,
                             &tikTokAdRevenueThresholds, &mmpIapRevenueThresholds, &facebookIapRevenueThresholds,
                             &tikTokIapRevenueThresholds})
        thresholds->Validate();
    return ConfigNode::Validate();
}

DESCRIBE(BusinessLogicConfigNode, Quorvane::Config::ConfigNode) {
    FIELDS(importFirebaseConfig, facebookMediationClickedEvents, mmpMediationClickedEvents,
           tiktokMediationClickedEvents, useDynamicRevenueFb, useDynamicRevenueMmp, useDynamicRevenueTikTok,
           facebookCrossPromotionClickedEvents, mmpCrossPromotionClickedEvents, tikTokCrossPromotionClickedEvents,
           firebaseAdRevenueThresholds, mmpAdRevenueThresholds, facebookAdRevenueThresholds, tikTokAdRevenueThresholds,
           mmpIapRevenueThresholds, facebookIapRevenueThresholds, tikTokIapRevenueThresholds);
}

}  // namespace Quorvane::BusinessLogic::Configuration
