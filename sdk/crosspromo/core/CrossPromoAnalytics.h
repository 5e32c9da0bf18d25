#pragma once
#include <string>
#include <vector>

namespace Quorvane::CrossPromo {

/// The tracking addresses of one promoted app, as the server sends them.
struct CrossPromoAnalytics {
    struct CrossPromoAnalyticsItem {
        std::string uri, method;
        bool openInForeground = false;  ///< the player sees where it leads
    };

    std::vector<CrossPromoAnalyticsItem> onClick, onImpression;
};

}  // namespace Quorvane::CrossPromo
