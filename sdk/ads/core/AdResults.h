#pragma once
#include <string>

#include "engine/core/Types.h"

namespace Quorvane::Advertisements {

/// How a show ended.
struct IAdResult {
    bool WasSuccess = false;
    std::string ErrorDescription, Placement;
    bool WasClicked = false;
    const engine::Type* ProviderType = nullptr;  ///< the class that has shown the ad; null: none

    virtual ~IAdResult() = default;
};

struct IBannerAdResult : IAdResult {};
struct IInterstitialAdResult : IAdResult {};
struct IRewardedAdResult : IAdResult {
    bool WasRewarded = false;  ///< watched to the end: only then the player is paid
};

}  // namespace Quorvane::Advertisements
