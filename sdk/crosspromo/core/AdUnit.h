#pragma once
#include <cstdint>

namespace Quorvane::CrossPromo {

/// The places in which the maker's other apps are promoted.
enum class AdUnit : int32_t { EmbeddedSquare, Banner, Interstitial, Rewarded, MoreGames, InteractiveIcon };

}  // namespace Quorvane::CrossPromo
