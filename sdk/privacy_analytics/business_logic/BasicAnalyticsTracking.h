#pragma once
#include "sdk/privacy_analytics/analytics/IFirebaseService.h"
#include "sdk/privacy_analytics/app_events/ITikTokAppEventsService.h"
#include "sdk/privacy_analytics/attribution/IAttributionService.h"
#include "sdk/privacy_analytics/business_logic/BusinessLogicConfigNode.h"
#include "sdk/privacy_analytics/business_logic/EventHistory.h"
#include "sdk/privacy_analytics/remote_config/IFirebaseRemoteConfigService.h"
#include "sdk/privacy_analytics/social_network/IFacebookService.h"

namespace Quorvane::BusinessLogic {

/// Reports what happens to ads, where the install came from and what kind of phone it is. Held by a shared_ptr.
class BasicAnalyticsTracking : public std::enable_shared_from_this<BasicAnalyticsTracking> {
public:
    using Node = std::shared_ptr<Configuration::BusinessLogicConfigNode>;
    using RemoteValues = Firebase::IFirebaseRemoteConfigService::SharedValues;  ///< null: none

    /// Where the network is stored that brought the install.
    static constexpr const char* AdSourceKey = "TQSDK_ad_source";

    const std::shared_ptr<EventHistory> eventHistory = std::make_shared<EventHistory>("BasicAnalyticsTracking");

    explicit BasicAnalyticsTracking(const Node& node);

    /// `adType` is "rewarded", "interstitial" or "banner".
    void TrackAdDisplay(const std::string& adType, const std::string& placement);
    void TrackAdFill(const std::string& adType);
    void TrackAdFail(const std::string& adType, const std::string& placement);
    void TrackAdClick(bool isCrossPromotion);

    /// By value, as the attribution service's event hands it over.
    void ConversionDataReceived(Attribution::IAttributionService::Data conversionData);
    void ConversionDataFail(std::string error);
    /// Until they come.
    void ExpectConversionData() { SetUserPropertyFirebase("ad_network", "unknown"); }

    /// What is reported once only waits for the player's consent: before it the analytics would drop it for good.
    void OnConsentChanged(bool hasConsent);

    void SetConfiguration(const Node& node, const RemoteValues& remoteValues);

private:
    /// Who hears of a click.
    struct ClickSwitches {
        bool facebook = false, mmp = false, tikTok = false;
    };

    // Nothing happens without the analytics.
    void LogEventFirebase(const std::string& name, const Firebase::EventParameters& parameters);
    void LogEventOnceFirebase(const std::string& name);
    void SetUserPropertyFirebase(const std::string& name, const std::string& value);

    void ReportScreen();
    void ReadInstallSource(const Attribution::IAttributionService::Data& conversionData);
    bool IsHighPerformanceDevice(const RemoteValues& remoteValues) const;
    void CheckHighPerformanceDevice(const RemoteValues& remoteValues);

    // Each may be missing.
    engine::Ref<Firebase::IFirebaseService> firebaseService;
    engine::Ref<Facebook::IFacebookService> facebookService;
    engine::Ref<TikTokAppEvents::ITikTokAppEventsService> tikTokAppEventsService;
    engine::Ref<Attribution::IAttributionService> attributionService;

    ClickSwitches mediationClicks, crossPromotionClicks;
    bool isHighPerformanceDevice = false, isScreenReported = false;
};

}  // namespace Quorvane::BusinessLogic
