/*
 * Sorts the server's waterfall entries into one queue per placement and answers availability from
 * these queues. SetWaterfallsData builds them and starts the first downloads; until it has run, no
 * placement has an ad. Later calls find their queue by name or fall back on the default placement,
 * whose name comes from the service's current settings.
 */
#include "sdk/crosspromo/core/AdUnitControllerBase.h"

#include "sdk/crosspromo/core/CrossPromoService.h"
#include "sdk/foundation/config/Exceptions.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/foundation/core/ThreadUtility.h"

namespace Quorvane::CrossPromo {

/// Null without settings.
static const AdUnitConfiguration* ConfigurationOf(AdUnit adUnit) {
    const auto* service = Core::GetService<CrossPromoService>();
    return service ? service->GetAdUnitConfiguration(adUnit) : nullptr;
}

std::string AdUnitControllerBase::DefaultPlacement() const {
    const AdUnitConfiguration* configuration = ConfigurationOf(SupportedAdUnit());
    return configuration ? configuration->defaultPlacementIdentifier : "";
}

std::shared_ptr<AdQueue> AdUnitControllerBase::FindQueue(const std::string& placement) const {
    const auto* queue = queues->Find(placement);
    if (!queue) queue = queues->Find(DefaultPlacement());
    return queue ? *queue : nullptr;
}

bool AdUnitControllerBase::IsAdAvailableForPlacement(const std::string& placement) {
    // Asks for a video address but not for a page, so an ad without a page can count as available.
    const auto queue = isAvailable ? FindQueue(placement) : nullptr;
    return queue && queue->IsNextAdAvailable(false, true);
}

void AdUnitControllerBase::AdvanceQueue(const std::string& placement) {
    // An empty name is refused here, though FindQueue would turn it into the default placement.
    if (placement.empty()) return Exceptions::Throw(std::invalid_argument("placement"));
    if (const auto queue = FindQueue(placement)) queue->Advance();
}

void AdUnitControllerBase::SetWaterfallsData(std::vector<WaterfallEntry> entries) {
    // Entries keep their order within a queue. A second call adds to the existing queues and
    // replaces nothing.
    for (const WaterfallEntry& entry : entries) {
        auto& queue = (*queues)[entry.targetPlacement];
        if (!queue) queue = std::make_shared<AdQueue>(entry.targetPlacement);
        queue->Add(AdData::FromWaterfallEntry(entry));
    }
    // The offline queue loads all its ads: with five it asks for five, where another queue may ask
    // for one. Without settings no download starts here, yet the unit still becomes available.
    if (const AdUnitConfiguration* configuration = ConfigurationOf(SupportedAdUnit()))
        for (const auto& [placement, queue] : *queues)
            queue->StartDownloadingAssets(placement == CrossPromoConfigNode::OfflineQueueName
                                              ? queue->Size()
                                              : configuration->adsDownloadedInAdvance);
    isAvailable = true;
}

void AdUnitControllerBase::QueueNextAdsForDownload() {
    Utility::ThreadUtility::ExecuteOnMainThread([queues = queues] {
        for (const auto& [placement, queue] : *queues) queue->QueueNextAdForDownload();
    });
}

}  // namespace Quorvane::CrossPromo
