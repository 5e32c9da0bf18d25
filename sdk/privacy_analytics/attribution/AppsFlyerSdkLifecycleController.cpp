/*
 * Takes the provider's SDK from set-up to start. Initialize stores the collaborators,
 * InitializeSdk connects the listener and configures the provider, and StartAttributionProvider
 * then either waits for consent or gathers additional data. FinishStart runs when that data
 * arrives, starts the provider and tells the owner. Flags keep a step from running twice, and a
 * generation counter lets Deinitialize cancel a start that is still gathering data.
 */
#include "sdk/privacy_analytics/attribution/AppsFlyerSdkLifecycleController.h"

#include "sdk/foundation/core/Core.h"
#include "sdk/foundation/logging/Log.h"

using Provider = engine::Attribution;
using engine::Ref;
using Quorvane::Privacy::ConsentStatus;
using Quorvane::Privacy::ConsentType;

namespace Quorvane::Attribution::AppsFlyer {

static constexpr const char *SdkLifecycleName = "AppsFlyerSdkLifecycleController", *start = "StartAttributionProvider";

void AppsFlyerSdkLifecycleController::Initialize(std::shared_ptr<Configuration::AppsFlyerConfigNode> node,
                                                 AppsFlyerAdditionalDataController& additionalData,
                                                 AppsFlyerAttributionDataController& attributionData, Callbacks owner) {
    configNode = std::move(node);
    // Only the addresses are taken: the caller goes on owning both controllers and must keep them
    // alive while this one uses them.
    additionalDataController = &additionalData;
    attributionDataController = &attributionData;
    callbacks = std::move(owner);
    applicationMetadataService = Core::GetService<Metadata::IApplicationMetadataService>();
    consentService = Core::GetService<Privacy::IConsentService>();
    firebaseMessagingService = Core::GetService<Firebase::IFirebaseMessagingService>();
}

bool AppsFlyerSdkLifecycleController::InitializeSdk(const std::string& customerUserId) {
    if (appsFlyerInitialized) {
        Log::InfoFormat("{0} :: {1} :: AppsFlyer SDK is already initialized.", SdkLifecycleName, "InitializeSdk");
        return false;
    }
    // Set before any provider call, so a nested or repeated call returns false and does not
    // subscribe the handlers twice.
    appsFlyerInitialized = true;
    // Created once and reused: Deinitialize removes the subscriptions but leaves the listener
    // itself.
    if (!appsFlyerListener) appsFlyerListener = AppsFlyerListener::Make();
    AppsFlyerListener& listener = *appsFlyerListener;
    AppsFlyerAttributionDataController* data = attributionDataController;
    // Connected before Init receives the listener, so that a report arriving during Init already
    // finds its handler.
    listener.ConversionDataSuccess.Subscribe(data, &AppsFlyerAttributionDataController::OnConversionDataSuccess);
    listener.ConversionDataFail.Subscribe(data, &AppsFlyerAttributionDataController::OnConversionDataFail);
    listener.DeepLinkReceived.Subscribe(data, &AppsFlyerAttributionDataController::OnDeepLink);

    Provider::Init(configNode->devKey, applicationMetadataService->StoreApplicationIdentifier(), &listener);
    // An empty id means going on without one, so the provider's setter is skipped rather than
    // given an empty text.
    if (customerUserId.empty())
        Log::InfoFormat(
            "{0} :: {1} :: Customer User ID is not available. AppsFlyer will continue without Customer "
            "User ID.",
            SdkLifecycleName, "SetCustomerUserIdIfAvailable");
    else
        Provider::SetCustomerId(customerUserId);
    Provider::SubscribeDeepLinks();
    Provider::SetDebug(configNode->debugMode);
    Provider::ReadConsentText(true);
    return true;
}

void AppsFlyerSdkLifecycleController::StartAttributionProvider() {
    if (appsFlyerStarted) return Log::InfoFormat("{0} :: {1} :: already started", SdkLifecycleName, start);
    if (appsFlyerStartInProgress)
        return Log::InfoFormat("{0} :: {1} :: start already in progress", SdkLifecycleName, start);
    if (!appsFlyerInitialized)
        return Log::InfoFormat(
            "{0} :: {1} :: AppsFlyer SDK is not initialized yet. Waiting for Customer User ID "
            "source.",
            SdkLifecycleName, start);
    // Each call checks consent anew, so ConsentChanged can simply call this method again.
    HasRequiredConsents() ? GatherAdditionalData() : WaitForConsent();
}

/// A refusal is an answer, too.
bool AppsFlyerSdkLifecycleController::HasRequiredConsents() const {
    // Both kinds must have been asked about, though only the advertising answer is examined below.
    if (!consentService->DidAskForConsent(ConsentType::Legal | ConsentType::AdvertisingIdentifier)) return false;
    const ConsentStatus status = consentService->GetFirstConsent(ConsentType::AdvertisingIdentifier).Status;
    if (status == ConsentStatus::Unavailable)
        Log::WarningFormat(
            "{0} :: {1} :: Advertising ID Consent Status is Unavailable. Check Consent Service "
            "configuration as AppsFlyer requires Advertising Id consent to work properly.",
            SdkLifecycleName, "HasRequiredConsents");
    // Unavailable passes after its warning; only Unknown still holds the start back.
    return status != ConsentStatus::Unknown;
}

void AppsFlyerSdkLifecycleController::WaitForConsent() {
    Log::InfoFormat("{0} :: {1} :: Waiting for consent", SdkLifecycleName, start);
    // StartAttributionProvider may be called repeatedly during the wait; the flag keeps the
    // handler subscribed just once.
    if (!waitingForConsent)
        consentService->ConsentChanged.Subscribe(this, &AppsFlyerSdkLifecycleController::ConsentChanged);
    waitingForConsent = true;
    // Uses the wait to find the sources ahead of the GetAdditionalData call that follows consent.
    additionalDataController->CreateDataSources();
}

void AppsFlyerSdkLifecycleController::ConsentChanged(ConsentType kind) {
    Log::InfoFormat("{0} :: {1} :: {2}", SdkLifecycleName, "ConsentChanged", kind);
    // Handled before the consent check, since the age answer may come while the others are still
    // open.
    if (kind == ConsentType::AgeCompliance) DisableDataSharingForMinors();
    if (!HasRequiredConsents()) return;
    // Later consent changes no longer matter to the start, and a further one must not trigger it
    // again.
    consentService->ConsentChanged.Unsubscribe(this, &AppsFlyerSdkLifecycleController::ConsentChanged);
    waitingForConsent = false;
    StartAttributionProvider();
}

void AppsFlyerSdkLifecycleController::DisableDataSharingForMinors() {
    if (isDataSharingDisabled) return;
    // Only a denied age consent sets the filter; an unknown or granted one leaves sharing as it is
    // and is looked at again on the next call.
    if (consentService->GetFirstConsent(ConsentType::AgeCompliance).Status != ConsentStatus::Denied) return;
    isDataSharingDisabled = true;
    Log::InfoFormat("{0} :: {1} :: Age compliance denied, disable data sharing", SdkLifecycleName, "ConsentChanged");
    Provider::SetPartnerFilter({"all"});
}

void AppsFlyerSdkLifecycleController::GatherAdditionalData() {
    Log::InfoFormat("{0} :: {1}", SdkLifecycleName, start);
    // Set before the request, because the answer comes in a later frame and a second start in
    // between must be turned away.
    appsFlyerStartInProgress = true;
    // The handler may outlive this controller or its session, so it holds a Ref and the generation
    // at the time of asking. If it captured 3 and Deinitialize has since raised the counter to 4,
    // the data is dropped and the start ends.
    additionalDataController->GetAdditionalData([self = Ref(this), generation = startupGeneration](const auto& data) {
        if (self && self->startupGeneration == generation) return self->FinishStart(data);
        Log::InfoFormat("{0} :: {1} :: AppsFlyer start was cancelled.", SdkLifecycleName, start);
    });
}

void AppsFlyerSdkLifecycleController::FinishStart(const IAttributionService::Texts& additionalData) {
    appsFlyerStartInProgress = false;
    DisableDataSharingForMinors();  // the age may have been answered while nobody listened here
    // The additional data, the invitation settings and the partner filter are all handed over
    // before Start, so they are in place when the provider begins.
    callbacks.setAdditionalData(additionalData);
    callbacks.setUserInviteAttribution();
    Provider::Start();
    appsFlyerStarted = true;
    SetUninstallToken();
    // Comes last, so the owner finds appsFlyerStarted already true.
    callbacks.attributionProviderStarted();
}

void AppsFlyerSdkLifecycleController::SetUninstallToken() {
    if (!firebaseMessagingService) return;
    // Without a token yet, the subscription stays until Deinitialize, and each token announced
    // meanwhile is passed on.
    if (const auto token = firebaseMessagingService->PushToken())
        TokenReceived(*token);
    else
        firebaseMessagingService->TokenReceived.Subscribe(this, &AppsFlyerSdkLifecycleController::TokenReceived);
}
void AppsFlyerSdkLifecycleController::TokenReceived(const std::string& token) {
    Provider::SetUninstallToken(token);
}

void AppsFlyerSdkLifecycleController::Deinitialize() {
    // Null if InitializeSdk never ran, in which case there is nothing to disconnect.
    if (appsFlyerListener) {
        AppsFlyerListener& listener = *appsFlyerListener;
        AppsFlyerAttributionDataController* data = attributionDataController;
        listener.ConversionDataSuccess.Unsubscribe(data, &AppsFlyerAttributionDataController::OnConversionDataSuccess);
        listener.ConversionDataFail.Unsubscribe(data, &AppsFlyerAttributionDataController::OnConversionDataFail);
        listener.DeepLinkReceived.Unsubscribe(data, &AppsFlyerAttributionDataController::OnDeepLink);
    }
    if (consentService)
        consentService->ConsentChanged.Unsubscribe(this, &AppsFlyerSdkLifecycleController::ConsentChanged);
    waitingForConsent = false;
    // Makes a pending additional data handler see a different generation and give up. Clearing the
    // progress flag alone would not stop it from calling FinishStart.
    ++startupGeneration;
    appsFlyerStartInProgress = false;
    if (firebaseMessagingService)
        firebaseMessagingService->TokenReceived.Unsubscribe(this, &AppsFlyerSdkLifecycleController::TokenReceived);
    // Cleared only now, because the unsubscribing above still needs the services.
    applicationMetadataService = nullptr;
    consentService = nullptr;
    firebaseMessagingService = nullptr;
}

}  // namespace Quorvane::Attribution::AppsFlyer
