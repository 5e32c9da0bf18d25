#pragma once
#include "sdk/privacy_analytics/app_events/ITikTokAppEventsService.h"
#include "sdk/privacy_analytics/attribution/IAttributionService.h"
#include "sdk/privacy_analytics/business_logic/BusinessLogicConfigNode.h"
#include "sdk/privacy_analytics/business_logic/EventHistory.h"
#include "sdk/privacy_analytics/business_logic/IStoreService.h"
#include "sdk/privacy_analytics/business_logic/ThresholdCalculator.h"
#include "sdk/privacy_analytics/remote_config/IFirebaseRemoteConfigService.h"
#include "sdk/privacy_analytics/social_network/IFacebookService.h"

namespace Quorvane::BusinessLogic {

/// Reports purchases, and the sums that all of them together reach. Held by a shared_ptr.
class IapRevenueTracking {
public:
    using Node = std::shared_ptr<Configuration::BusinessLogicConfigNode>;
    using RemoteValues = Firebase::IFirebaseRemoteConfigService::SharedValues;  ///< null: none

    engine::Event<> PurchaseMade;  ///< after a purchase of either kind; `WasPurchaseMade` is already true
    const std::shared_ptr<EventHistory> eventHistory = std::make_shared<EventHistory>("IapRevenueTracking");

    explicit IapRevenueTracking(Node node);

    /// The player has paid once, in this run or an earlier one.
    bool WasPurchaseMade() const;

    void TrackPurchase(const PurchaseReport& purchase);
    /// Adds nothing to the sums.
    void TrackCustomPurchase(double revenue, const std::string& currency, const std::string& contentId);
    void SetConfiguration(const Node& node, const RemoteValues& remoteValues);

private:
    void CheckThresholds();
    void NotePurchase();

    const std::shared_ptr<LifetimeRevenue> lifetimeRevenue =
        std::make_shared<LifetimeRevenue>("TQ_LIFETIME_IAP_REVENUE");
    ThresholdCalculator mmpThresholdCalculator, facebookThresholdCalculator, tikTokThresholdCalculator;

    // Each may be missing.
    engine::Ref<Facebook::IFacebookService> facebookService;
    engine::Ref<TikTokAppEvents::ITikTokAppEventsService> tikTokAppEventsService;
    engine::Ref<Attribution::IAttributionService> attributionService;
};

}  // namespace Quorvane::BusinessLogic
