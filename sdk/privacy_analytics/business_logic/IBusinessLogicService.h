#pragma once
#include <string>

#include "sdk/foundation/core/ICoreService.h"

namespace Quorvane::Advertisements {
class IAdImpressionInfo;
}

namespace Quorvane::BusinessLogic {

/// Reports to the campaigns what the player has brought in.
class IBusinessLogicService : public ICoreService {
public:
    /// An ad shown outside the mediation.
    virtual void TrackCustomAdImpression(const Advertisements::IAdImpressionInfo& impression) = 0;
    virtual void TrackCustomPurchase(double revenue, const std::string& currency, const std::string& contentId) = 0;
};

}  // namespace Quorvane::BusinessLogic
