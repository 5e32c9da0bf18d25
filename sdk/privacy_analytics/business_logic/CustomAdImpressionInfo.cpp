/*
 * Fills an ordinary ad impression for an ad shown outside the mediation, turning the enum value
 * into the mediation's name in text form.
 */
#include "sdk/privacy_analytics/business_logic/CustomAdImpressionInfo.h"

#include "sdk/privacy_analytics/business_logic/MainMediation.h"

using Quorvane::Attribution::AdRevenueMediation;

namespace Quorvane::BusinessLogic {

static std::string NameOfMediation(AdRevenueMediation mediation) {
    switch (mediation) {
        case AdRevenueMediation::MainMediation:
            return MainMediationName;
        case AdRevenueMediation::AppLovinMax:
            return "AlMAX";
        case AdRevenueMediation::AdMob:
            return "AdMob";
        // Any other value, including one added to the enum later, is reported as "Custom" until it
        // gets its own case.
        default:
            return "Custom";
    }
}

// The strings are taken by value and moved on, so a caller that passes temporaries pays for no
// extra copy.
CustomAdImpressionInfo::CustomAdImpressionInfo(AdRevenueMediation mediation, std::string placement, double revenue,
                                               std::string adNetwork, std::string adFormat, std::string adUnitId)
    : AdImpressionInfo(NameOfMediation(mediation), std::move(placement), revenue, std::move(adNetwork),
                       std::move(adFormat), std::move(adUnitId)) {}

}  // namespace Quorvane::BusinessLogic
