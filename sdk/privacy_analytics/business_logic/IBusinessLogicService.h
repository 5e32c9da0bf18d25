#pragma once
#include <string>

#include "sdk/ads/core/IAdImpressionInfo.h"
#include "sdk/foundation/core/ICoreService.h"

namespace Quorvane::BusinessLogic {

/// Reports to the campaigns what the player has brought in.
class IBusinessLogicService : public ICoreService {
public:
    /// An ad shown outside the mediation: give a `CustomAdImpressionInfo`.
    virtual void TrackCustomAdImpression(const Advertisements::IAdImpressionInfo& impression) = 0;
    virtual void TrackCustomPurchase(double revenue, const std::string& currency, const std::string& contentId) = 0;
};

}  // namespace Quorvane::BusinessLogic
