#pragma once
#include <string>

#include "engine/outside/AdMediation.h"

namespace Quorvane::Advertisements::Mediation {

/// One ad of the mediation, loaded and shown again and again under one identifier.
class IMediationAd {
public:
    engine::Event<engine::MediatedAdInfo> OnAdLoaded, OnAdDisplayed, OnAdClicked, OnAdClosed, OnAdInfoChanged;
    engine::Event<engine::MediatedAdError> OnAdLoadFailed;
    engine::Event<engine::MediatedAdInfo, engine::MediatedAdError> OnAdDisplayFailed;

    virtual ~IMediationAd() = default;

    virtual bool IsReady() const = 0;
    virtual const std::string& AdUnitId() const = 0;
    /// What its unit ranks it by: USD for an impression.
    virtual double Revenue() const = 0;
    virtual void SetRevenue(double revenue) = 0;
    virtual bool IsLoading() const = 0;
    virtual bool WasShown() const = 0;
    virtual bool IsFailed() const = 0;
    virtual bool WasLoaded() const = 0;
    /// The price that it is asked for: USD for a thousand impressions, 0 for any.
    virtual double BidFloor() const = 0;

    virtual void Load() = 0;
    virtual void Show(const std::string& placement) = 0;
    virtual void DestroyAd() = 0;
};

/// What banners have besides.
class IMediationBanner {
public:
    engine::Event<engine::MediatedAdInfo> OnAdCollapsed, OnAdLeftApplication, OnAdExpanded;

    virtual ~IMediationBanner() = default;
    virtual void HideAd() = 0;
};

/// What rewarded videos have besides.
class IMediationRewarded {
public:
    engine::Event<engine::MediatedAdInfo, std::string, int> OnAdRewarded;  ///< name and amount of the reward

    virtual ~IMediationRewarded() = default;
};

}  // namespace Quorvane::Advertisements::Mediation
