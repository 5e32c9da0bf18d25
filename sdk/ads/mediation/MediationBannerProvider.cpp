/*
 * Shows a banner at once when one is ready, and otherwise remembers the request until one is. A
 * queued show waits for the mediation's start and then for the Ready state that follows Prepare;
 * both steps check showAfterLoad, so a Hide or Destroy in between cancels it. StateChanged is
 * subscribed only while a show is queued.
 */
#include "sdk/ads/mediation/MediationBannerProvider.h"

#include "engine/core/Describe.h"
#include "sdk/ads/core/AdResultTypeAttribute.h"
#include "sdk/ads/mediation/MediationInitializer.h"
#include "sdk/foundation/logging/Log.h"

namespace Quorvane::Advertisements::Mediation {

void MediationBannerProvider::Show(const std::string& placement, const std::string&) {
    currentPlacement = PlacementOrCached(placement);
    if (IsReady()) return ShowReadyBanner(currentPlacement);
    Log::InfoFormat("{0} Banner: Show requested before ad is ready, queueing show", logPrefix);
    QueueShowOnReady(currentPlacement);
}

void MediationBannerProvider::QueueShowOnReady(const std::string& placement) {
    pendingShowPlacement = placement;
    // The last caller wins: Show("a") and then Show("b") during the wait leave one queued show,
    // for b.
    if (showAfterLoad && (waitingForInitialization || State() == AdState::Preparing))
        return Log::InfoFormat("{0} Banner: updated queued show placement to {1}", logPrefix, placement);
    // A show that is still queued but no longer loading gets a new preparation below and keeps the
    // subscription it has.
    if (!showAfterLoad) StateChanged.Subscribe(this, &MediationBannerProvider::ShowOnReady);
    // Set before the call below, whose callback may run at once and clear waitingForInitialization
    // again.
    showAfterLoad = waitingForInitialization = true;
    MediationInitializer::EnsureMediationIsInitialized([self = engine::Ref(this)] {
        if (self) self->OnMediationInitializedForQueuedShow();
    });
}

void MediationBannerProvider::OnMediationInitializedForQueuedShow() {
    waitingForInitialization = false;
    if (!showAfterLoad) return;
    Log::InfoFormat("{0} Banner: queueing show on ready", logPrefix);
    Prepare(pendingShowPlacement);
}

void MediationBannerProvider::ShowOnReady(AdState state) {
    if (state != AdState::Ready || !showAfterLoad) return;
    Log::InfoFormat("{0} Banner: ShowOnReady ", logPrefix);
    // A copy, since ClearQueuedShow empties the field.
    const std::string placement = pendingShowPlacement;
    ClearQueuedShow();
    ShowReadyBanner(placement);
}

void MediationBannerProvider::ClearQueuedShow() {
    showAfterLoad = waitingForInitialization = false;
    pendingShowPlacement.clear();
    StateChanged.Unsubscribe(this, &MediationBannerProvider::ShowOnReady);
}

void MediationBannerProvider::ShowReadyBanner(const std::string& placement) {
    Log::InfoFormat("{0} Show() called for placement: {1} (current state: {2})", logPrefix, placement, State());
    currentResult = CreateResult(placement);
    // A banner counts as a success as soon as it is asked for, without waiting for OnAdShown.
    currentResult->WasSuccess = true;
    adUnitManager->Show(placement);
    adUnitManager->HideOthers();
}

void MediationBannerProvider::Hide() {
    // First, or an ad that finishes loading later would bring the banner back.
    ClearQueuedShow();
    Log::Info("[Mediation] Hiding all banners");
    for (const auto& ad : adUnitManager->Ads()) dynamic_cast<IMediationBanner&>(*ad).HideAd();
    SetState(AdState::Hidden);
}

void MediationBannerProvider::Destroy() {
    ClearQueuedShow();
    Log::InfoFormat("{0} Destroying All banners ", logPrefix);
    adUnitManager->DestroyAll();
    SetState(AdState::Hidden);
}

DESCRIBE(MediationBannerProvider, MediationProviderBase, IHideableAdProvider, IDestroyableAdProvider) {
    MARK(AdResultTypeAttribute::For<IBannerAdResult>());
}

}  // namespace Quorvane::Advertisements::Mediation
