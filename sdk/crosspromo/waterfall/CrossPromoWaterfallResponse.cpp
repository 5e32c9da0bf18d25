/*
 * Finds the queue of an ad unit in a server answer, and lists the fields of the answer's structs
 * for the engine's descriptions.
 */
#include "sdk/crosspromo/waterfall/CrossPromoWaterfallResponse.h"

#include <algorithm>

#include "engine/core/Describe.h"
#include "sdk/crosspromo/waterfall/CrossPromoWaterfallSourceUtils.h"

namespace Quorvane::CrossPromo::WaterfallSource {

const CrossPromoQueue* CrossPromoWaterfallResponse::FindQueue(AdUnit adUnit) const {
    // Queues carry their unit as text, so the unit is turned into its text form first. With
    // duplicates the first one wins. The pointer leads into queues and holds only while the
    // response lives unchanged.
    const auto found = std::ranges::find(queues, CrossPromoWaterfallSourceUtils::GetAdUnitTypeString(adUnit),
                                         &CrossPromoQueue::adUnit);
    return found == queues.end() ? nullptr : &*found;
}

DESCRIBE(QueueAsset) {
    FIELDS(url, adUnitFormat, assetId, originalName, size, isSplitScreen, isMoreGames);
}
DESCRIBE(QueueItem) {
    FIELDS(productName, productId, assets, clickTargets, analytics, creativeId, creativeName, deeplink, clickTarget);
}
DESCRIBE(CrossPromoQueue) {
    FIELDS(adUnit, queue, selectorData);
}
DESCRIBE(CrossPromoWaterfallResponse) {
    FIELDS(productId, productName, waterfallId, queueName, queues);
}

}  // namespace Quorvane::CrossPromo::WaterfallSource
