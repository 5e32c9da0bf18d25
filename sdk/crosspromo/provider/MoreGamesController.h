#pragma once
#include "sdk/ads/core/AdEvents.h"
#include "sdk/ads/core/AdUnitController.h"
#include "sdk/ads/core/IAdvertisementsService.h"
#include "sdk/crosspromo/provider/IMoreGamesAdResult.h"

namespace Quorvane::CrossPromo::AdvertisementsProvider {

class ICrossPromoMoreGamesController : public virtual Advertisements::IAdUnitController<IMoreGamesAdResult> {};

struct MoreGamesAdvertisementServiceExtensions {
    /// Null when there is no such unit.
    static ICrossPromoMoreGamesController* GetCrossPromoMoreGamesController(
        Advertisements::IAdvertisementsService& service) {
        return dynamic_cast<ICrossPromoMoreGamesController*>(service.GetAdUnitController<IMoreGamesAdResult>());
    }
};

namespace MoreGames {

using Advertisements::Events::FullscreenAdHiddenEvent, Advertisements::Events::FullscreenAdShownEvent;

/// The page of `CrossPromo::MoreGamesController` as an ad unit of the advertisements. It gives way to full-screen ads
/// and comes back after them.
class MoreGamesController : public Advertisements::AdUnitController<IMoreGamesAdResult>,
                            public ICrossPromoMoreGamesController,
                            public Advertisements::Events::IAdEventHandler<FullscreenAdShownEvent>,
                            public Advertisements::Events::IAdEventHandler<FullscreenAdHiddenEvent> {
public:
    void OnAdEvent(FullscreenAdShownEvent) override;
    void OnAdEvent(FullscreenAdHiddenEvent) override;

protected:
    std::shared_ptr<Advertisements::IAdResult> GetDefaultResult() const override;

private:
    bool wasShown = false;  ///< when the latest full-screen ad came
};

}  // namespace MoreGames
}  // namespace Quorvane::CrossPromo::AdvertisementsProvider
