#pragma once
#include <set>

#include "sdk/ads/core/IAdImpressionInfo.h"
#include "sdk/privacy_analytics/analytics/IFirebaseService.h"
#include "sdk/privacy_analytics/app_events/ITikTokAppEventsService.h"
#include "sdk/privacy_analytics/attribution/IAttributionService.h"
#include "sdk/privacy_analytics/business_logic/BusinessLogicConfigNode.h"
#include "sdk/privacy_analytics/business_logic/EventHistory.h"
#include "sdk/privacy_analytics/business_logic/ThresholdCalculator.h"
#include "sdk/privacy_analytics/remote_config/IFirebaseRemoteConfigService.h"
#include "sdk/privacy_analytics/social_network/IFacebookService.h"

namespace Quorvane::BusinessLogic {

/// Reports each paid ad, and the sums that all of them together reach. Held by a shared_ptr.
class AdImpressionTracking : public std::enable_shared_from_this<AdImpressionTracking> {
public:
    using Node = std::shared_ptr<Configuration::BusinessLogicConfigNode>;
    using RemoteValues = Firebase::IFirebaseRemoteConfigService::SharedValues;  ///< null: none

    const std::shared_ptr<EventHistory> eventHistory = std::make_shared<EventHistory>("AdImpressionTracking");

    explicit AdImpressionTracking(Node node);

    /// Any thread. The work is done on the main thread, where all receivers live.
    void TrackAdImpression(const Advertisements::IAdImpressionInfo& impression);
    void SetConfiguration(const Node& node, const RemoteValues& remoteValues);

private:
    /// Of installs, by the network that brought them.
    struct SourceFilter {
        std::set<std::string> whitelist, blacklist;  ///< an empty white list takes every source

        bool IsWhitelisted(const char* operation) const;
    };

    void AddRevenue(double revenue);
    void ReportAnalyticsThreshold(float threshold);
    void ReportMmpThreshold(float threshold);
    void ReportFacebookThreshold(float threshold);
    void ReportTikTokThreshold(float threshold);
    void CheckDynamicRevenue();

    void ReportImpression(const Advertisements::IAdImpressionInfo& impression);
    void LogAnalyticsImpression(const Advertisements::IAdImpressionInfo& impression);

    void TakeDynamicSwitches(const Configuration::BusinessLogicConfigNode& node);
    void ReadDynamicSettings(const RemoteValues& remoteValues);
    bool IsDynamicRevenueOn() const {
        return dynamicAdRevenueFacebook || dynamicAdRevenueMmp || dynamicAdRevenueTikTok;
    }

    const std::shared_ptr<LifetimeRevenue> lifetimeRevenue = std::make_shared<LifetimeRevenue>("TQ_LIFETIME_REVENUE");
    ThresholdCalculator firebaseThresholdCalculator, mmpThresholdCalculator, facebookThresholdCalculator,
        tikTokThresholdCalculator;
    SourceFilter mmpSources, facebookSources;

    // One event at a sum that can be set from afar.
    static constexpr double defaultDynamicThreshold = 0.05;
    bool dynamicAdRevenueFacebook = false, dynamicAdRevenueMmp = false, dynamicAdRevenueTikTok = false;
    double dynamicAdRevenueThreshold = defaultDynamicThreshold;
    bool dynamicAdRevenueReached;

    // Each may be missing.
    engine::Ref<Firebase::IFirebaseService> firebaseService;
    engine::Ref<Attribution::IAttributionService> attributionService;
    engine::Ref<Facebook::IFacebookService> facebookService;
    engine::Ref<TikTokAppEvents::ITikTokAppEventsService> tikTokAppEventsService;
};

}  // namespace Quorvane::BusinessLogic
