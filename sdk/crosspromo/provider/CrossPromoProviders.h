/*
 * Gives each ad unit its own provider class. A template fixes the unit and the result type, and
 * the classes below it override only where their unit behaves differently.
 */
#pragma once
#include "sdk/ads/core/ProviderCapabilities.h"
#include "sdk/crosspromo/provider/CrossPromoProviderBase.h"
#include "sdk/crosspromo/provider/IMoreGamesAdResult.h"

namespace Quorvane::Advertisements::CrossPromoProvider {

// Result must derive from IAdResult and be constructible from the placement alone.
template <CrossPromo::AdUnit unit, class Result>
class CrossPromoProvider : public CrossPromoProviderBase {
public:
    // Inside the class this method hides the enum of the same name, so the type has to be written
    // with its namespace.
    CrossPromo::AdUnit AdUnit() const override { return unit; }

protected:
    std::shared_ptr<IAdResult> CreateResult(const std::string& placement) const override {
        return std::make_shared<Result>(placement);
    }
};

class CrossPromoInterstitialProvider
    : public CrossPromoProvider<CrossPromo::AdUnit::Interstitial, InterstitialAdResult> {};

class CrossPromoMoreGamesProvider
    : public CrossPromoProvider<CrossPromo::AdUnit::MoreGames, CrossPromo::AdvertisementsProvider::MoreGamesResult> {};

class CrossPromoRewardedProvider : public CrossPromoProvider<CrossPromo::AdUnit::Rewarded, RewardedAdResult> {
protected:
    // Reads the reward while the ad is still held.
    void OnHiddenHandler() override;
};

class CrossPromoBannerProvider : public CrossPromoProvider<CrossPromo::AdUnit::Banner, BannerAdResult>,
                                 public IHideableAdProvider,
                                 public IDestroyableAdProvider {
public:
    void Deinitialize() override;
    /// Counts as shown at once. The banner before leaves the screen also when no other can take its place.
    void Show(const std::string& placement, const std::string& customData = "") override;
    /// Also before the banner has come up.
    void Hide() override;
    void Destroy() override;

protected:
    void OnAdShownHandler() override;

private:
    // Set by Hide, cleared by the next Show, and looked at when the banner reports that it is
    // shown.
    bool hideRequested = false;
};

}  // namespace Quorvane::Advertisements::CrossPromoProvider
