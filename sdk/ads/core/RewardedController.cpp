/*
 * Announces a rewarded video as a full-screen ad when it is about to show, and takes that back
 * when it has finished.
 */
#include "sdk/ads/core/RewardedController.h"

#include "engine/core/Describe.h"
#include "sdk/ads/core/AdResultTypeAttribute.h"

namespace Quorvane::Advertisements::Rewarded {

RewardedController::RewardedController() {
    WillShow.Subscribe(this, &RewardedController::RaiseFullscreenAdShown);
    // A failed show raises Finished as well, so the announcement ends then too.
    Finished.Subscribe(this, &RewardedController::RaiseFullscreenAdHidden);
}

std::shared_ptr<IAdResult> RewardedController::GetDefaultResult() const {
    return std::make_shared<RewardedAdResult>(currentPlacement);
}

DESCRIBE(RewardedController, AdUnitControllerBase) {
    MARK(AdResultTypeAttribute::For<IRewardedAdResult>());
}

}  // namespace Quorvane::Advertisements::Rewarded
