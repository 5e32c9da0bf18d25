#pragma once
#include "sdk/ads/core/AdResults.h"

namespace Quorvane::CrossPromo::AdvertisementsProvider {

/// How a show of the page with all other apps ended.
struct IMoreGamesAdResult : Advertisements::IAdResult {
    using IAdResult::IAdResult;
};

struct MoreGamesResult : IMoreGamesAdResult {
    using IMoreGamesAdResult::IMoreGamesAdResult;
};

}  // namespace Quorvane::CrossPromo::AdvertisementsProvider
