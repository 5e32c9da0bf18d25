#pragma once
#include "engine/core/Static.h"
#include "sdk/foundation/metadata/IApplicationMetadataService.h"
#include "sdk/privacy_analytics/attribution/AppsFlyerAdditionalDataController.h"
#include "sdk/privacy_analytics/attribution/AppsFlyerAttributionDataController.h"
#include "sdk/privacy_analytics/attribution/AppsFlyerListener.h"
#include "sdk/privacy_analytics/consent/IConsentService.h"
#include "sdk/privacy_analytics/messaging/IFirebaseMessagingService.h"

namespace Quorvane::Attribution::AppsFlyer {

/// Starts the provider's library, once in a run: when the player has answered about data and advertising and the
/// additional data is there.
class AppsFlyerSdkLifecycleController : public engine::Object {
public:
    /// What the owner does during a start.
    struct Callbacks {
        AppsFlyerAdditionalDataController::Handler setAdditionalData;
        std::function<void()> setUserInviteAttribution, attributionProviderStarted;
    };

    void Initialize(std::shared_ptr<Configuration::AppsFlyerConfigNode> node,
                    AppsFlyerAdditionalDataController& additionalData,
                    AppsFlyerAttributionDataController& attributionData, Callbacks callbacks);
    /// Also cancels a start that waits for additional data.
    void Deinitialize();

    /// False when this was done before.
    bool InitializeSdk(const std::string& customerUserId);
    void StartAttributionProvider();

    static bool IsStarted() { return appsFlyerStarted; }
    static bool IsStartingOrStarted() { return appsFlyerStarted || appsFlyerStartInProgress; }

private:
    bool HasRequiredConsents() const;
    void WaitForConsent();
    void ConsentChanged(Privacy::ConsentType kind);
    void DisableDataSharingForMinors();
    void GatherAdditionalData();
    void FinishStart(const IAttributionService::Texts& additionalData);
    void SetUninstallToken();
    void TokenReceived(const std::string& token);

    std::shared_ptr<Configuration::AppsFlyerConfigNode> configNode;
    engine::Ref<AppsFlyerAdditionalDataController> additionalDataController;
    engine::Ref<AppsFlyerAttributionDataController> attributionDataController;
    engine::Ref<Metadata::IApplicationMetadataService> applicationMetadataService;
    engine::Ref<Privacy::IConsentService> consentService;
    engine::Ref<Firebase::IFirebaseMessagingService> firebaseMessagingService;  // optional
    Callbacks callbacks;
    bool appsFlyerInitialized = false, waitingForConsent = false, isDataSharingDisabled = false;
    int startupGeneration = 0;  // a start of an older one is void

    static inline engine::Static<engine::Ref<AppsFlyerListener>> appsFlyerListener;
    static inline engine::Static<bool> appsFlyerStarted = false, appsFlyerStartInProgress = false;
};

}  // namespace Quorvane::Attribution::AppsFlyer
