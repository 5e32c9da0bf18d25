#pragma once
#include <string>

#include "engine/core/Containers.h"
#include "sdk/crosspromo/core/CrossPromoAnalytics.h"
#include "sdk/crosspromo/waterfall/CrossPromoClickTarget.h"

namespace Quorvane::CrossPromo {

/// The page with all other apps; both maps by the apps' bundle ids.
struct MoreGamesResponse {
    std::string htmlUrl;
    engine::Map<std::string, CrossPromoClickTarget> clickTargets;
    engine::Map<std::string, CrossPromoAnalytics> analytics;
};

}  // namespace Quorvane::CrossPromo
