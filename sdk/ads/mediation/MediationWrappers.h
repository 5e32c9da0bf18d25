/*
 * Puts one interface over the engine's banner, interstitial and rewarded ads. The common work lies
 * in MediationAdBase, and the wrappers add only what their format does differently. Engine events
 * arrive in private handlers and leave through the wrapper's own events. WrapperCreator makes the
 * wrapper that fits a result type.
 */
#pragma once
#include "sdk/ads/mediation/MediationAdBase.h"

namespace Quorvane::Advertisements::Mediation {

/// Ready from its load on; it can be shown again and again.
class BannerWrapper : public MediationAdBase, public IMediationBanner {
public:
    explicit BannerWrapper(std::string adUnitId, engine::MediatedAdOptions options = {});

    bool IsReady() const override { return WasLoaded(); }
    /// The mediation knows no placements of banners.
    void Show(const std::string& placement) override {
        // The placement is kept for the log alone.
        LogShow(placement);
        ad.Show();
    }
    void HideAd() override { ad.Hide(); }

private:
    // Passed on under the interface's event, so listeners subscribe to the wrapper and needn't
    // know the engine's ad.
    void HandleAdCollapsed(const engine::MediatedAdInfo& info) { OnAdCollapsed.Raise(info); }
    void HandleAdLeftApplication(const engine::MediatedAdInfo& info) { OnAdLeftApplication.Raise(info); }
    void HandleAdExpanded(const engine::MediatedAdInfo& info) { OnAdExpanded.Raise(info); }
};

class InterstitialWrapper : public MediationAdBase {
public:
    explicit InterstitialWrapper(std::string adUnitId, engine::MediatedAdOptions options = {});

    void Load() override;
    // Here the placement does reach the ad, unlike with a banner.
    void Show(const std::string& placement) override { ad.Show(placement); }

private:
    void HandleAdLoaded(const engine::MediatedAdInfo& info) override;
};

class RewardedWrapper : public MediationAdBase, public IMediationRewarded {
public:
    explicit RewardedWrapper(std::string adUnitId, engine::MediatedAdOptions options = {});

private:
    void HandleAdLoaded(const engine::MediatedAdInfo& info) override;
    void HandleAdRewarded(const engine::MediatedAdInfo& info, const std::string& reward, int amount);
};

// Callers get an IMediationAd and needn't name a wrapper class.
class WrapperCreator {
public:
    /// Throws std::invalid_argument for a kind of ad that the mediation doesn't have.
    static std::shared_ptr<IMediationAd> GetWrapper(const engine::Type& adResultType, const std::string& adUnitId,
                                                    engine::MediatedAdOptions options = {});
};

}  // namespace Quorvane::Advertisements::Mediation
