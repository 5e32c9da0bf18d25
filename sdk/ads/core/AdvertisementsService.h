#pragma once
#include <memory>

#include "engine/core/Ref.h"
#include "sdk/ads/core/IAdvertisementsService.h"
#include "sdk/foundation/core/CoreService.h"

namespace Quorvane::Advertisements {

/// Three ad units, each fed by the mediation.
class AdvertisementsService : public CoreService<IAdvertisementsService> {
protected:
    void OnInitialize() override;
    void OnDeinitialize() override;
    IAdUnitControllerBase* FindController(const std::type_info& result) override;

private:
    void OnFullscreenAdShown() { FullscreenAdShown.Raise(true); }
    template <class Result>
    void OnFullscreenAdHidden(Result&) {
        FullscreenAdShown.Raise(false);
    }

    std::unique_ptr<IBannerController> banner;
    std::unique_ptr<IInterstitialController> interstitial;
    std::unique_ptr<IRewardedController> rewarded;
};

}  // namespace Quorvane::Advertisements
