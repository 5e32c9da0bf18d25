#pragma once
#include <memory>

#include "sdk/foundation/core/CoreService.h"
#include "sdk/privacy_analytics/app_events/ITikTokAppEventsService.h"
#include "sdk/privacy_analytics/app_events/TikTokAppEventsConfigNode.h"
#include "sdk/privacy_analytics/app_events/TikTokConfigData.h"
#include "sdk/privacy_analytics/attribution/IAttributionService.h"
#include "sdk/privacy_analytics/consent/IConsentService.h"
#include "sdk/privacy_analytics/remote_config/IFirebaseRemoteConfigService.h"

namespace Quorvane::TikTokAppEvents {

/// Decides when the network's library starts and whether it tracks; a class for each platform speaks to the library.
/// The start waits for remote values, for the attribution provider and for the answer about the advertising id.
class TikTokAppEventsService : public CoreService<ITikTokAppEventsService> {
public:
    bool SdkInitialized() const override { return sdkInitialized; }

protected:
    void OnInitialize() override;
    void OnDeinitialize() override;

    // The platform's part.

    virtual void CreateTikTokConfig(const TikTokConfigData& data) = 0;
    virtual void DisableTrack() = 0;
    virtual void Identify(const std::string& userIdentifier) = 0;
    /// Ends in one of the two reports below.
    virtual void InitializeSDKNative() = 0;
    virtual void Logout() = 0;
    virtual void StartTrack() = 0;

    void OnSDKInitialized();
    void OnSDKInitializationFailed(int code, const std::string& message);

    /// Of the running object, for log lines.
    const std::string& ClassName() const;

private:
    using RemoteValues = Firebase::IFirebaseRemoteConfigService::SharedValues;
    /// A text that comes from afar or from the settings.
    struct Source;

    void TakeRemoteValues(const RemoteValues& values);
    void TakeNodeValues();
    void ConfigureAndStart();
    void InitializeWhenReady();
    void OnAttributionProviderStarted();
    void TakeUserAndInitialize();
    bool IsIdfaConsentResolvable() const;
    void InitializeSDK();

    void OnConsentFailed(std::string error);
    void OnConsentChanged(Privacy::ConsentType kind);
    void ReadLegalConsent();
    void SetLegalConsentStatus(Privacy::ConsentStatus status);
    void ActivateTracking();
    void DisableTracking();

    std::string androidAccessToken, androidAppId, androidTikTokAppId;
    std::string iosAccessToken, iosAppId, iosTikTokAppId;
    std::shared_ptr<Configuration::TikTokAppEventsConfigNode> configNode;
    engine::Ref<Attribution::IAttributionService> attributionService;
    engine::Ref<Privacy::IConsentService> consentService;
    Privacy::ConsentStatus legalConsentStatus = Privacy::ConsentStatus::Unknown;  ///< the last one applied
    std::string userId;  ///< empty until the attribution provider has started
    bool isInitializing = false, sdkInitialized = false;
};

}  // namespace Quorvane::TikTokAppEvents
