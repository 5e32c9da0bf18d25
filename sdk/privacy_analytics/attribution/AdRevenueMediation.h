#pragma once

namespace Quorvane::Attribution {

/// Who brought a paid ad.
enum class AdRevenueMediation {
    MainMediation,  ///< the mediation in use
    AppLovinMax,
    Custom,
    Direct,
    Other,
    AdMob
};

}  // namespace Quorvane::Attribution
