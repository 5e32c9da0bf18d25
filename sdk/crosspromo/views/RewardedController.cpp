/*
 * Hands out rewarded ads from the waterfall queue of a placement and passes the library's events
 * to the current controller. The static reference connects the two: once Deinitialize has cleared
 * it, later events are logged and dropped.
 */
#include "sdk/crosspromo/views/RewardedController.h"

#include "sdk/crosspromo/views/Rewarded.h"
#include "sdk/foundation/logging/Log.h"

namespace Quorvane::CrossPromo {

void RewardedController::Deinitialize() {
    FullscreenAdController::Deinitialize();
    controller.store({});
}

std::shared_ptr<IAd> RewardedController::GetAdForPlacement(const std::string& placement) {
    if (!IsAvailable()) return nullptr;
    const auto queue = FindQueue(placement);
    if (!queue) {
        Log::InfoFormat("[CP] No waterfall queue for {0}.", placement);
        return nullptr;
    }
    Log::InfoFormat("[CP] Queue size for {0} is {1}.", placement, queue->Size());
    // Null means that no element is ready now, though the queue exists. The log tells this case
    // from a placement without a queue.
    if (const auto adData = queue->GetNextReadyQueueElement(true, false)) return MakeAd<Rewarded>(adData, placement);
    Log::InfoFormat("[CP] GetNextReadyQueueElement returned null, placement = {0}.", placement);
    return nullptr;
}

void RewardedController::HandleAdEvent(const std::string& adId, const std::string& eventId, const std::string& data) {
    // The locked pointer keeps the controller alive until the event is dealt with.
    const auto current = controller.load().lock();
    if (!current) return Log::Error("[CP] Rewarded event received, but the controller is not set!");
    // "OnAdHidden" is renamed to "hidden" on the way; other event ids pass unchanged.
    current->OnAdEvent(adId, eventId == "OnAdHidden" ? "hidden" : eventId, data);
}

}  // namespace Quorvane::CrossPromo
