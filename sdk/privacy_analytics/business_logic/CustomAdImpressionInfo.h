#pragma once
#include "sdk/ads/core/AdImpressionInfo.h"
#include "sdk/privacy_analytics/attribution/AdRevenueMediation.h"

namespace Quorvane::BusinessLogic {

/// A paid ad that was shown outside the mediation.
class CustomAdImpressionInfo : public Advertisements::AdImpressionInfo {
public:
    CustomAdImpressionInfo(Attribution::AdRevenueMediation mediation, std::string placement, double revenue,
                           std::string adNetwork, std::string adFormat, std::string adUnitId);
};

}  // namespace Quorvane::BusinessLogic
