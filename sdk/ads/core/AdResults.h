#pragma once
#include <string>

#include "engine/core/Types.h"

namespace Quorvane::Advertisements {

/// How a show ended. Each kind of ad has a result type of its own; units, providers and settings are found by it.
struct IAdResult {
    bool WasSuccess = false;
    std::string ErrorDescription, Placement;
    bool WasClicked = false;
    const engine::Type* ProviderType = nullptr;  ///< the class that has shown the ad; null: none

    IAdResult() = default;
    explicit IAdResult(std::string placement) : Placement(std::move(placement)) {}
    virtual ~IAdResult() = default;

    /// For log lines.
    virtual std::string ToString() const;
};
using AdResultBase = IAdResult;

struct IBannerAdResult : IAdResult {
    using IAdResult::IAdResult;
};
struct IInterstitialAdResult : IAdResult {
    using IAdResult::IAdResult;
};
struct IRewardedAdResult : IAdResult {
    bool WasRewarded = false;  ///< watched to the end: only then the player is paid

    using IAdResult::IAdResult;
    std::string ToString() const override;
};

struct BannerAdResult : IBannerAdResult {
    using IBannerAdResult::IBannerAdResult;
};
struct InterstitialAdResult : IInterstitialAdResult {
    using IInterstitialAdResult::IInterstitialAdResult;
};
struct RewardedAdResult : IRewardedAdResult {
    using IRewardedAdResult::IRewardedAdResult;
};

}  // namespace Quorvane::Advertisements
