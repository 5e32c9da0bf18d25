#pragma once
#include <optional>
#include <string>
#include <vector>

#include "sdk/crosspromo/core/AdUnit.h"
#include "sdk/crosspromo/core/CrossPromoAnalytics.h"
#include "sdk/crosspromo/core/SelectorData.h"
#include "sdk/crosspromo/waterfall/CrossPromoClickTarget.h"

namespace Quorvane::CrossPromo::WaterfallSource {

/// One creative file.
struct QueueAsset {
    std::string url;
    std::string adUnitFormat;  ///< which place and size it was made for
    std::string assetId, originalName, size;
    bool isSplitScreen = false, isMoreGames = false;
};

/// One promoted app.
struct QueueItem {
    std::string productName, productId;
    std::vector<QueueAsset> assets;
    CrossPromoClickTarget clickTargets;
    CrossPromoAnalytics analytics;
    std::string creativeId, creativeName, deeplink;
    std::string clickTarget;  ///< of older servers; not read
};

/// The ads of one unit in the order in which they are shown.
struct CrossPromoQueue {
    std::string adUnit;
    std::vector<QueueItem> queue;
    std::optional<SelectorData> selectorData;
};

/// The server's answer for one placement.
struct CrossPromoWaterfallResponse {
    std::string productId;  ///< the app that it was made for
    std::string productName, waterfallId, queueName;
    std::vector<CrossPromoQueue> queues;

    /// Null without one.
    const CrossPromoQueue* FindQueue(AdUnit adUnit) const;
};

}  // namespace Quorvane::CrossPromo::WaterfallSource
