#include "sdk/privacy_analytics/attribution/AppsFlyerSdkLifecycleController.h"

#include "sdk/foundation/core/Core.h"
#include "sdk/foundation/logging/Log.h"

using Provider = engine::Attribution;
using engine::Ref;
using Quorvane::Privacy::ConsentStatus;
using Quorvane::Privacy::ConsentType;

namespace Quorvane::Attribution::AppsFlyer {

using Self = AppsFlyerSdkLifecycleController;

static constexpr const char *className = "AppsFlyerSdkLifecycleController", *start = "StartAttributionProvider";

void Self::Initialize(std::shared_ptr<Configuration::AppsFlyerConfigNode> node,
                      AppsFlyerAdditionalDataController& additionalData,
                      AppsFlyerAttributionDataController& attributionData, Callbacks owner) {
    configNode = std::move(node);
    additionalDataController = &additionalData;
    attributionDataController = &attributionData;
    callbacks = std::move(owner);
    applicationMetadataService = Core::GetService<Metadata::IApplicationMetadataService>();
    consentService = Core::GetService<Privacy::IConsentService>();
    firebaseMessagingService = Core::GetService<Firebase::IFirebaseMessagingService>();
}

bool Self::InitializeSdk(const std::string& customerUserId) {
    if (appsFlyerInitialized) {
        Log::InfoFormat("{0} :: {1} :: AppsFlyer SDK is already initialized.", className, "InitializeSdk");
        return false;
    }
    appsFlyerInitialized = true;
    if (!appsFlyerListener) appsFlyerListener = AppsFlyerListener::Make();
    AppsFlyerListener& listener = *appsFlyerListener;
    AppsFlyerAttributionDataController* data = attributionDataController;
    listener.ConversionDataSuccess.Subscribe(data, &AppsFlyerAttributionDataController::OnConversionDataSuccess);
    listener.ConversionDataFail.Subscribe(data, &AppsFlyerAttributionDataController::OnConversionDataFail);
    listener.DeepLinkReceived.Subscribe(data, &AppsFlyerAttributionDataController::OnDeepLink);

    Provider::Init(configNode->devKey, applicationMetadataService->StoreApplicationIdentifier(), &listener);
    if (customerUserId.empty())
        Log::InfoFormat("{0} :: {1} :: Customer User ID is not available. AppsFlyer will continue without Customer "
                        "User ID.",
                        className, "SetCustomerUserIdIfAvailable");
    else
        Provider::SetCustomerId(customerUserId);
    Provider::SubscribeDeepLinks();
    Provider::SetDebug(configNode->debugMode);
    Provider::ReadConsentText(true);
    return true;
}

void Self::StartAttributionProvider() {
    if (appsFlyerStarted) return Log::InfoFormat("{0} :: {1} :: already started", className, start);
    if (appsFlyerStartInProgress) return Log::InfoFormat("{0} :: {1} :: start already in progress", className, start);
    if (!appsFlyerInitialized)
        return Log::InfoFormat("{0} :: {1} :: AppsFlyer SDK is not initialized yet. Waiting for Customer User ID "
                               "source.",
                               className, start);
    HasRequiredConsents() ? GatherAdditionalData() : WaitForConsent();
}

/// A refusal is an answer, too.
bool Self::HasRequiredConsents() const {
    if (!consentService->DidAskForConsent(ConsentType::Legal | ConsentType::AdvertisingIdentifier)) return false;
    const ConsentStatus status = consentService->GetFirstConsent(ConsentType::AdvertisingIdentifier).Status;
    if (status == ConsentStatus::Unavailable)
        Log::WarningFormat("{0} :: {1} :: Advertising ID Consent Status is Unavailable. Check Consent Service "
                           "configuration as AppsFlyer requires Advertising Id consent to work properly.",
                           className, "HasRequiredConsents");
    return status != ConsentStatus::Unknown;
}

void Self::WaitForConsent() {
    Log::InfoFormat("{0} :: {1} :: Waiting for consent", className, start);
    if (!waitingForConsent) consentService->ConsentChanged.Subscribe(this, &Self::ConsentChanged);
    waitingForConsent = true;
    additionalDataController->CreateDataSources();
}

void Self::ConsentChanged(ConsentType kind) {
    Log::InfoFormat("{0} :: {1} :: {2}", className, "ConsentChanged", kind);
    if (kind == ConsentType::AgeCompliance) DisableDataSharingForMinors();
    if (!HasRequiredConsents()) return;
    consentService->ConsentChanged.Unsubscribe(this, &Self::ConsentChanged);
    waitingForConsent = false;
    StartAttributionProvider();
}

void Self::DisableDataSharingForMinors() {
    if (isDataSharingDisabled) return;
    if (consentService->GetFirstConsent(ConsentType::AgeCompliance).Status != ConsentStatus::Denied) return;
    isDataSharingDisabled = true;
    Log::InfoFormat("{0} :: {1} :: Age compliance denied, disable data sharing", className, "ConsentChanged");
    Provider::SetPartnerFilter({"all"});
}

void Self::GatherAdditionalData() {
    Log::InfoFormat("{0} :: {1}", className, start);
    appsFlyerStartInProgress = true;
    additionalDataController->GetAdditionalData([self = Ref(this), generation = startupGeneration](const auto& data) {
        if (self && self->startupGeneration == generation) return self->FinishStart(data);
        Log::InfoFormat("{0} :: {1} :: AppsFlyer start was cancelled.", className, start);
    });
}

void Self::FinishStart(const IAttributionService::Texts& additionalData) {
    appsFlyerStartInProgress = false;
    DisableDataSharingForMinors();  // the age may have been answered while nobody listened here
    callbacks.setAdditionalData(additionalData);
    callbacks.setUserInviteAttribution();
    Provider::Start();
    appsFlyerStarted = true;
    SetUninstallToken();
    callbacks.attributionProviderStarted();
}

void Self::SetUninstallToken() {
    if (!firebaseMessagingService) return;
    if (const auto token = firebaseMessagingService->PushToken())
        TokenReceived(*token);
    else
        firebaseMessagingService->TokenReceived.Subscribe(this, &Self::TokenReceived);
}
void Self::TokenReceived(const std::string& token) { Provider::SetUninstallToken(token); }

void Self::Deinitialize() {
    if (appsFlyerListener) {
        AppsFlyerListener& listener = *appsFlyerListener;
        AppsFlyerAttributionDataController* data = attributionDataController;
        listener.ConversionDataSuccess.Unsubscribe(data, &AppsFlyerAttributionDataController::OnConversionDataSuccess);
        listener.ConversionDataFail.Unsubscribe(data, &AppsFlyerAttributionDataController::OnConversionDataFail);
        listener.DeepLinkReceived.Unsubscribe(data, &AppsFlyerAttributionDataController::OnDeepLink);
    }
    if (consentService) consentService->ConsentChanged.Unsubscribe(this, &Self::ConsentChanged);
    waitingForConsent = false;
    ++startupGeneration;
    appsFlyerStartInProgress = false;
    if (firebaseMessagingService) firebaseMessagingService->TokenReceived.Unsubscribe(this, &Self::TokenReceived);
    applicationMetadataService = nullptr;
    consentService = nullptr;
    firebaseMessagingService = nullptr;
}

}  // namespace Quorvane::Attribution::AppsFlyer
