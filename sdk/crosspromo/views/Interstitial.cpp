/*
 * Supplies what an interstitial adds to a fullscreen ad: the Java names, the listener and the two
 * kinds of click. A click on the whole page and one on a single app both go through the service;
 * Clicked is raised when the answer comes, not at the tap.
 */
#include "sdk/crosspromo/views/Interstitial.h"

#include "sdk/crosspromo/core/CrossPromoService.h"
#include "sdk/crosspromo/views/InterstitialController.h"
#include "sdk/foundation/logging/Log.h"

namespace Quorvane::CrossPromo {

FullscreenAd::Library Interstitial::GetLibrary() const {
    return {"interstitial", "com.halvorn.crosspromotion.WebViewInterstitial", "ShowInterstitial",
            &InterstitialController::HandleAdEvent};
}

void Interstitial::Click() {
    StartClick(
        [](CrossPromoService& service, auto info) { return service.ExecuteClickAsync(AdUnit::Interstitial, info); },
        [this](bool isDealtWith) {
            Clicked.Raise();
            currentlyDisplayedAdInfo.SetAlreadyClicked(isDealtWith);
        },
        [](const std::string& error) { Log::ErrorFormat("[CP] Exception during click: {0}.", error); });
}

void Interstitial::Click(const std::string& appId, const std::vector<std::string>& clickEndpoints) {
    StartSplitClick(appId, clickEndpoints,
                    [](const std::string& error) { Log::WarningFormat("[CP] Exception during click: {0}", error); });
}

void Interstitial::Hide() {
    // Captures self beside this to keep the ad alive until the next frame, as the controller drops
    // it from its list right after OnPageClosed.
    CallInNextFrame([this, self = shared_from_this()] {
        Hidden.Raise();
        isDestroyed = true;
    });
}

}  // namespace Quorvane::CrossPromo
