#pragma once
#include <typeinfo>

#include "sdk/ads/core/IAdImpressionInfo.h"
#include "sdk/ads/core/IAdUnitController.h"
#include "sdk/foundation/core/ICoreService.h"

namespace Quorvane::Advertisements {

/// Hands out the ad units.
///
///     auto* video = ads->GetAdUnitController<IRewardedAdResult>();
///     video->Finished.Subscribe(this, &Bridge::VideoFinished);
class IAdvertisementsService : public ICoreService {
public:
    engine::Event<const IAdImpressionInfo&> AdImpression;
    engine::Event<bool> FullscreenAdShown;  ///< false when it has gone

    /// Null when there is no such unit.
    template <class Result>
    IAdUnitController<Result>* GetAdUnitController() {
        return dynamic_cast<IAdUnitController<Result>*>(FindController(typeid(Result)));
    }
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

protected:
    virtual IAdUnitControllerBase* FindController(const std::type_info& result) = 0;
};

}  // namespace Quorvane::Advertisements
