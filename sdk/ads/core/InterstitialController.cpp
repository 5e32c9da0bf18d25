/*
 * Announces an interstitial as a full-screen ad when it is about to show, and takes that back when
 * it has finished.
 */
#include "sdk/ads/core/InterstitialController.h"

#include "engine/core/Describe.h"
#include "sdk/ads/core/AdResultTypeAttribute.h"

namespace Quorvane::Advertisements {

InterstitialController::InterstitialController() {
    WillShow.Subscribe(this, &InterstitialController::RaiseFullscreenAdShown);
    // Finished also follows a failed show, so the announcement does not outlast it.
    Finished.Subscribe(this, &InterstitialController::RaiseFullscreenAdHidden);
}

std::shared_ptr<IAdResult> InterstitialController::GetDefaultResult() const {
    return std::make_shared<InterstitialAdResult>(currentPlacement);
}

DESCRIBE(InterstitialController, AdUnitControllerBase) {
    MARK(AdResultTypeAttribute::For<IInterstitialAdResult>());
}

}  // namespace Quorvane::Advertisements
