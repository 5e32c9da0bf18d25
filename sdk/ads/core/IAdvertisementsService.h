#pragma once
#include "sdk/ads/core/IAdImpressionInfo.h"
#include "sdk/ads/core/IBannerController.h"
#include "sdk/ads/core/IInterstitialController.h"
#include "sdk/ads/core/IRewardedController.h"
#include "sdk/foundation/core/ICoreService.h"

namespace Quorvane::Advertisements {

/// Hands out the ad units.
///
///     auto* video = ads->GetAdUnitController<IRewardedAdResult>();
///     video->Finished.Subscribe(this, &Bridge::VideoFinished);
class IAdvertisementsService : public ICoreService {
public:
    /// Paid showings, perhaps on another thread: a handler that goes on elsewhere copies into an AdImpressionInfo.
    engine::Event<const IAdImpressionInfo&> AdImpression;
    engine::Event<bool> FullscreenAdShown;  ///< false when it has gone

    /// Null when there is no such unit.
    template <class Result>
    IAdUnitController<Result>* GetAdUnitController() {
        return dynamic_cast<IAdUnitController<Result>*>(GetAdUnitController(engine::Types::Of<Result>()));
    }
    virtual IAdUnitControllerBase* GetAdUnitController(const engine::Type& adResultType) = 0;
    template <class Result>
    IAdUnitController<Result>* GetController() {
        return GetAdUnitController<Result>();
    }

    IBannerController* GetBannerController() {
        return dynamic_cast<IBannerController*>(GetAdUnitController<IBannerAdResult>());
    }
    IInterstitialController* GetInterstitialController() {
        return dynamic_cast<IInterstitialController*>(GetAdUnitController<IInterstitialAdResult>());
    }
    IRewardedController* GetRewardedController() {
        return dynamic_cast<IRewardedController*>(GetAdUnitController<IRewardedAdResult>());
    }
};

}  // namespace Quorvane::Advertisements
