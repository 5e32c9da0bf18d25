/*
 * Adds what single ad units need beyond the common provider, and marks each provider with its
 * result type. The rewarded one notes the reward when the ad closes. The banner one counts as
 * showing right after Show and remembers a Hide that came too early.
 */
#include "sdk/crosspromo/provider/CrossPromoProviders.h"

#include "engine/core/Describe.h"
#include "sdk/ads/core/AdResultTypeAttribute.h"
#include "sdk/crosspromo/views/Rewarded.h"
#include "sdk/foundation/logging/Log.h"

namespace Quorvane::Advertisements::CrossPromoProvider {

void CrossPromoRewardedProvider::OnHiddenHandler() {
    // Has to happen before the base handler, which resets currentAd; the result written here is
    // the one that handler goes on to complete.
    if (const auto* ad = dynamic_cast<const CrossPromo::Rewarded*>(currentAd.get()))
        dynamic_cast<IRewardedAdResult&>(*CurrentResult()).WasRewarded = ad->GrantReward();
    CrossPromoProviderBase::OnHiddenHandler();
}

void CrossPromoBannerProvider::Show(const std::string& placement, const std::string& customData) {
    hideRequested = false;
    // The base Show replaces currentAd even when it finds no ad, so the old banner must be kept
    // here to be hidden.
    const auto before = currentAd;
    CrossPromoProviderBase::Show(placement, customData);
    if (State() == AdState::ShowFailed) {
        if (before) before->Hide();
        return;
    }
    CurrentResult()->WasSuccess = true;
    SetState(AdState::Showing);
}

void CrossPromoBannerProvider::Deinitialize() {
    if (const auto ad = currentAd) ad->Hide();
}

void CrossPromoBannerProvider::OnAdShownHandler() {
    CrossPromoProviderBase::OnAdShownHandler();
    // Repeats a Hide that came before the banner was up.
    if (hideRequested) Hide();
}

void CrossPromoBannerProvider::Hide() {
    Log::InfoFormat("[{0}] Hiding banner (current ad exists? {1})", LogPrefix(), currentAd != nullptr);
    hideRequested = true;
    // The local copy keeps the ad alive should its Hidden event reset currentAd during the call.
    if (const auto ad = currentAd) ad->Hide();
}

void CrossPromoBannerProvider::Destroy() {
    Log::InfoFormat("[{0}] Destroying banner (current ad exists? {1})", LogPrefix(), currentAd != nullptr);
    if (const auto ad = currentAd) {
        ad->Destroy();
        SetState(AdState::Hidden);
    }
}

DESCRIBE(CrossPromoBannerProvider, CrossPromoProviderBase, IHideableAdProvider, IDestroyableAdProvider) {
    MARK(AdResultTypeAttribute::For<IBannerAdResult>());
}
DESCRIBE(CrossPromoInterstitialProvider, CrossPromoProviderBase) {
    MARK(AdResultTypeAttribute::For<IInterstitialAdResult>());
}
DESCRIBE(CrossPromoMoreGamesProvider, CrossPromoProviderBase) {
    MARK(AdResultTypeAttribute::For<CrossPromo::AdvertisementsProvider::IMoreGamesAdResult>());
}
DESCRIBE(CrossPromoRewardedProvider, CrossPromoProviderBase) {
    MARK(AdResultTypeAttribute::For<IRewardedAdResult>());
}

}  // namespace Quorvane::Advertisements::CrossPromoProvider
