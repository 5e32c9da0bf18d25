/*
 * Declares the provider for banners, which adds hiding, destroying and a single queued show to the
 * shared base.
 */
#pragma once
#include "sdk/ads/mediation/MediationProviderBase.h"

namespace Quorvane::Advertisements::Mediation {

/// A banner that is asked for too early appears as soon as it has loaded.
class MediationBannerProvider : public MediationProviderBase,
                                public IHideableAdProvider,
                                public IDestroyableAdProvider {
public:
    void Show(const std::string& placement, const std::string& customData = "") override;
    void Hide() override;
    void Destroy() override;

private:
    std::shared_ptr<IAdResult> CreateResult(const std::string& placement) const override {
        return std::make_shared<BannerAdResult>(placement);
    }

    void QueueShowOnReady(const std::string& placement);
    void OnMediationInitializedForQueuedShow();
    void ShowOnReady(AdState state);
    void ClearQueuedShow();
    void ShowReadyBanner(const std::string& placement);

    // showAfterLoad says that a show is queued, and waitingForInitialization that the mediation's
    // start is still awaited for it; ClearQueuedShow resets both.
    bool showAfterLoad = false, waitingForInitialization = false;
    // Has a meaning only while showAfterLoad is set; a later request overwrites it.
    std::string pendingShowPlacement;
};

}  // namespace Quorvane::Advertisements::Mediation
