#pragma once
#include "sdk/ads/core/IAdvertisementsService.h"
#include "sdk/foundation/core/CoreService.h"
#include "sdk/privacy_analytics/business_logic/AdImpressionTracking.h"
#include "sdk/privacy_analytics/business_logic/BasicAnalyticsTracking.h"
#include "sdk/privacy_analytics/business_logic/IBusinessLogicService.h"
#include "sdk/privacy_analytics/business_logic/IapRevenueTracking.h"

namespace Quorvane::BusinessLogic {

/// Tells the trackers what comes from ads, attribution, store and remote values; they make events for campaigns of it.
class BusinessLogicService : public CoreService<IBusinessLogicService> {
public:
    // Null before the first start; a new start makes new ones.
    std::shared_ptr<IapRevenueTracking> iapRevenueTracking;
    std::shared_ptr<AdImpressionTracking> adImpressionTracking;
    std::shared_ptr<BasicAnalyticsTracking> analyticsTracking;

    void TrackCustomAdImpression(const Advertisements::IAdImpressionInfo& impression) override;
    void TrackCustomPurchase(double revenue, const std::string& currency, const std::string& contentId) override;

protected:
    void OnInitialize() override;
    void OnDeinitialize() override;

private:
    using RemoteValues = Firebase::IFirebaseRemoteConfigService::SharedValues;

    void FindAdUnits();
    /// Listens to everything that the trackers want to know, or stops listening.
    void SwitchHandlers(bool on);

    void FetchRemoteValues();
    void TakeRemoteValues(RemoteValues values, std::vector<std::string> changedNames);
    void ApplyConfiguration();
    void ReadConversionData();
    void PurchaseUpdated(const PurchaseReport& purchase);
    void SubscriptionUpdated(const PurchaseReport& purchase);

    void RewardedReady();
    void RewardedWillShow();
    void RewardedClicked();
    void RewardedFinished(Advertisements::IRewardedAdResult& result);
    void InterstitialWillShow();
    void InterstitialClicked();
    void InterstitialFinished(Advertisements::IInterstitialAdResult& result);
    void BannerClicked();
    void TrackClick(const char* handler, const Advertisements::IAdUnitControllerBase& controller);
    void TrackResult(const char* adType, const Advertisements::IAdResult& result);

    std::shared_ptr<Configuration::BusinessLogicConfigNode> configNode;
    RemoteValues remoteConfig;  ///< null until values have come

    // Each may be missing.
    engine::Ref<Advertisements::IAdvertisementsService> adService;
    engine::Ref<Advertisements::IInterstitialController> interstitialController;
    engine::Ref<Advertisements::IRewardedController> rewardedController;
    engine::Ref<Advertisements::IBannerController> bannerController;
    engine::Ref<IStoreService> storeService;
    engine::Ref<Firebase::IFirebaseRemoteConfigService> firebaseRemoteConfigService;
    engine::Ref<Attribution::IAttributionService> attributionService;
};

}  // namespace Quorvane::BusinessLogic
