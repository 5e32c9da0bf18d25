/*
 * Fits the mediation's common provider base to two ad formats. Each provider adds what depends on
 * the format: the engine's cap for a placement, and the result object that a show is recorded in.
 */
#pragma once
#include "sdk/ads/mediation/MediationProviderBase.h"

namespace Quorvane::Advertisements::Mediation {

// Joins the format's result with IMediationResult, so one object can be taken as either.
struct MediationInterstitialAdResult : InterstitialAdResult, IMediationResult {
    using InterstitialAdResult::InterstitialAdResult;
};
struct MediationRewardedAdResult : RewardedAdResult, IMediationResult {
    using RewardedAdResult::RewardedAdResult;
};

class MediationInterstitialProvider : public MediationProviderBase, public IPlacementCap {
public:
    bool IsCapped(const std::string& placement) const override {
        return engine::AdMediation::IsCapped(engine::AdFormat::Interstitial, placement);
    }

private:
    // Private, so it is reached through the base's virtual call; each call makes a new result.
    std::shared_ptr<IAdResult> CreateResult(const std::string& placement) const override {
        return std::make_shared<MediationInterstitialAdResult>(placement);
    }
};

class MediationRewardedProvider : public MediationProviderBase, public IPlacementCap {
public:
    bool IsCapped(const std::string& placement) const override {
        return engine::AdMediation::IsCapped(engine::AdFormat::Rewarded, placement);
    }

private:
    std::shared_ptr<IAdResult> CreateResult(const std::string& placement) const override {
        return std::make_shared<MediationRewardedAdResult>(placement);
    }
};

}  // namespace Quorvane::Advertisements::Mediation
