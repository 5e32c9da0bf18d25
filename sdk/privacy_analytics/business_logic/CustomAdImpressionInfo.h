#pragma once
#include "sdk/ads/core/IAdImpressionInfo.h"
#include "sdk/privacy_analytics/attribution/AdRevenueMediation.h"

namespace Quorvane::BusinessLogic {

/// A paid ad that was shown outside the mediation.
class CustomAdImpressionInfo : public Advertisements::IAdImpressionInfo {
public:
    CustomAdImpressionInfo(Attribution::AdRevenueMediation mediation, std::string placement, double revenue,
                           std::string adNetwork, std::string adFormat, std::string adUnitId);

    std::string Mediation() const override { return mediation; }
    std::string AdNetwork() const override { return adNetwork; }
    std::string AdFormat() const override { return adFormat; }
    std::string AdUnitId() const override { return adUnitId; }
    std::string Placement() const override { return placement; }
    double Revenue() const override { return revenue; }

private:
    std::string mediation, placement;
    double revenue;
    std::string adNetwork, adFormat, adUnitId;
};

}  // namespace Quorvane::BusinessLogic
