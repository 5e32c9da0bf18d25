/*
 * Hands out icons from a placement's queue and passes over apps that have one already. Each icon
 * made stays in a map until its Destroy calls OnAdUnloaded, and HasIconOf searches that map. An
 * app is therefore taken until its icon is destroyed; dropping the pointer is not enough.
 */
#include "sdk/crosspromo/icons/InteractiveIconsController.h"

#include "engine/math/Guid.h"
#include "sdk/crosspromo/icons/InteractiveIcon.h"
#include "sdk/foundation/logging/Log.h"

namespace Quorvane::CrossPromo::InteractiveIcons {

std::shared_ptr<IAd> InteractiveIconsController::GetAdForPlacement(const std::string& placement) {
    const auto queue = IsAvailable() ? FindQueue(placement) : nullptr;
    if (!queue) return nullptr;
    std::optional<std::string> firstApp;
    // Counted, too: the first app may drop out on the way, when its next picture has not come yet.
    for (int left = queue->Size(); left > 0; --left) {
        const auto ad = queue->GetNextReadyQueueElement(false, true);
        // An empty firstApp equals no identifier, so the first round always passes the second
        // test. With A, B and C in the queue and icons of A and B alive, A is remembered, B passed
        // over and C handed out. Should A turn up again before that, the search ends.
        if (!ad || ad->internalIdentifier == firstApp) return nullptr;
        const auto icon = HasIconOf(ad->internalIdentifier) ? nullptr : MakeIcon(ad, placement);
        // Moves on whether or not an icon was made, so the next request starts behind this ad.
        queue->Advance();
        if (icon) return icon;
        if (!firstApp) firstApp = ad->internalIdentifier;
    }
    return nullptr;
}

bool InteractiveIconsController::HasIconOf(const std::string& promotedAppId) const {
    return std::ranges::any_of(icons,
                               [&](const auto& entry) { return entry.second->PromotedAppId() == promotedAppId; });
}

std::shared_ptr<InteractiveIcon> InteractiveIconsController::MakeIcon(const std::shared_ptr<AdData>& ad,
                                                                      const std::string& placement) {
    const std::string path = ad->CurrentContent()->VideoAsset()->LocalUri;
    // The icon gets only a weak pointer back, because the map below already owns the icon.
    const auto icon = std::make_shared<InteractiveIcon>(engine::NewGuid(), path,
                                                        DisplayedAdInfo::FromAdData(ad, placement), weak_from_this());
    icons[icon->Id()] = icon;
    Log::InfoFormat("[CP] Add icon id to icons. Id: {0} Uri: {1}.", icon->Id(), path);
    Log::InfoFormat("[CP] Created interactive icon ad with content at index {0} out of {1}.", ad->ContentIndex + 1,
                    ad->contents.size());
    return icon;
}

// The id may be a string inside the icon itself, so the caller has to keep the icon alive during
// this call, as Destroy does.
void InteractiveIconsController::OnAdUnloaded(const std::string& adId) {
    Log::InfoFormat("[CP] Icon with id {0} has been unloaded.", adId);
    icons.Remove(adId);
}

}  // namespace Quorvane::CrossPromo::InteractiveIcons
