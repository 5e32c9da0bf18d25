#include "sdk/ads/core/AdvertisementsService.h"

#include "engine/core/Describe.h"
#include "sdk/ads/core/MediatedUnit.h"
#include "sdk/foundation/core/ServiceAttributes.h"

using engine::AdFormat;

namespace Quorvane::Advertisements {

namespace {
class BannerUnit : public MediatedUnit<IBannerController, IBannerAdResult, AdFormat::Banner> {
public:
    using MediatedUnit::MediatedUnit;
    void Hide() override { TakeOffScreen(); }
    void Destroy() override { Deinitialize(); }
};
using InterstitialUnit = MediatedUnit<IInterstitialController, IInterstitialAdResult, AdFormat::Interstitial>;
using RewardedUnit = MediatedUnit<IRewardedController, IRewardedAdResult, AdFormat::Rewarded>;
}  // namespace

void AdvertisementsService::OnInitialize() {
    engine::AdMediation::Start("", {});
    banner = std::make_unique<BannerUnit>("banner");
    interstitial = std::make_unique<InterstitialUnit>("interstitial");
    rewarded = std::make_unique<RewardedUnit>("rewarded");
    interstitial->WillShow.Subscribe(this, &AdvertisementsService::OnFullscreenAdShown);
    interstitial->Finished.Subscribe(this, &AdvertisementsService::OnFullscreenAdHidden<IInterstitialAdResult>);
    rewarded->WillShow.Subscribe(this, &AdvertisementsService::OnFullscreenAdShown);
    rewarded->Finished.Subscribe(this, &AdvertisementsService::OnFullscreenAdHidden<IRewardedAdResult>);
    for (IAdUnitControllerBase* unit : {FindController(typeid(IBannerAdResult)),
                                        FindController(typeid(IInterstitialAdResult)),
                                        FindController(typeid(IRewardedAdResult))})
        unit->Initialize();
}

void AdvertisementsService::OnDeinitialize() {
    banner->Deinitialize();
    interstitial->Deinitialize();
    rewarded->Deinitialize();
}

IAdUnitControllerBase* AdvertisementsService::FindController(const std::type_info& result) {
    if (result == typeid(IBannerAdResult)) return banner.get();
    if (result == typeid(IInterstitialAdResult)) return interstitial.get();
    return result == typeid(IRewardedAdResult) ? rewarded.get() : nullptr;
}

DESCRIBE(IAdvertisementsService, ICoreService) { IS_INTERFACE; }
DESCRIBE(AdvertisementsService, IAdvertisementsService) {
    MARK(RequiredServicesAttribute());
    MARK(InitializeAfterServicesAttribute{
        "Quorvane.Engine.IHostComponentService", "Quorvane.Attribution.IAttributionService",
        "Quorvane.Privacy.IConsentService", "Quorvane.BusinessLogic.IBusinessLogicService",
        "Quorvane.Advertisements.UserJourney.IUserJourneyService"});
}

}  // namespace Quorvane::Advertisements
