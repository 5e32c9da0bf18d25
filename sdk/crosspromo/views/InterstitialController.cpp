/*
 * Makes interstitials from the queue of a placement and passes the library's events to the
 * initialized controller.
 */
#include "sdk/crosspromo/views/InterstitialController.h"

#include "sdk/crosspromo/views/Interstitial.h"
#include "sdk/foundation/logging/Log.h"

namespace Quorvane::CrossPromo {

void InterstitialController::Deinitialize() {
    // The base clears the flag for a page on display; the pointer is this class's own and is
    // emptied here.
    FullscreenAdController::Deinitialize();
    controller.store({});
}

std::shared_ptr<IAd> InterstitialController::GetAdForPlacement(const std::string& placement) {
    const auto queue = IsAvailable() ? FindQueue(placement) : nullptr;
    const auto adData = queue ? queue->GetNextReadyQueueElement(true, false) : nullptr;
    return adData ? MakeAd<Interstitial>(adData, placement) : nullptr;
}

void InterstitialController::HandleAdEvent(const std::string& adId, const std::string& eventId,
                                           const std::string& data) {
    // The lock keeps the controller alive for the whole event, even if its owner lets go
    // meanwhile. It gives null before Initialize and after Deinitialize.
    const auto current = controller.load().lock();
    if (!current) return Log::Error("[CP] Interstitial event received, but the controller is not set!");
    current->OnAdEvent(adId, eventId, data);
}

}  // namespace Quorvane::CrossPromo
