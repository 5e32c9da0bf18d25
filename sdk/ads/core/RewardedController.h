#pragma once
#include "sdk/ads/core/AdUnitController.h"
#include "sdk/ads/core/IRewardedController.h"

namespace Quorvane::Advertisements::Rewarded {

/// Videos that the player is paid for watching.
class RewardedController : public AdUnitController<IRewardedAdResult>, public IRewardedController {
public:
    RewardedController();

protected:
    std::shared_ptr<IAdResult> GetDefaultResult() const override;
};

}  // namespace Quorvane::Advertisements::Rewarded
