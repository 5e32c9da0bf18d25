/*
 * Starts the social network's library when settings and consent allow it, and tells it what the
 * player has agreed to. OnInitialize tries an automatic start, and a later answer about the
 * advertising identifier tries again. The start runs through InitializeSdk and StartSdk and ends
 * in OnInitComplete, which applies consent, activates the library and sends the events that have
 * waited. In between, initStarted keeps a second start away.
 */
#include "sdk/privacy_analytics/social_network/FacebookService.h"

#include <stdexcept>

#include "engine/core/Describe.h"
#include "engine/outside/SocialNetwork.h"
#include "sdk/foundation/config/Config.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/foundation/core/ServiceAttributes.h"
#include "sdk/foundation/logging/Log.h"

using namespace engine;
using Quorvane::Privacy::ConsentStatus;
using Quorvane::Privacy::ConsentType;

namespace Quorvane::Facebook {

using Configuration::FacebookConfigNode;

static constexpr const char *ClassName = "FacebookService",
                            *ConsentServiceId = "ocv9HNX_g";  // of the network, at the consent platform

void FacebookService::OnInitialize() {
    // Set first, because InitializeAutomatically reads it at the end of this method.
    configNode = Core::Config()->GetConfigNode<FacebookConfigNode>(FacebookConfigNode::ConfigKey);
    consentService = Core::GetService<Privacy::IConsentService>();
    // Without a consent service the status counts as Unknown, so there is no automatic start and
    // InitializeSdk has to be called by hand.
    if (consentService) {
        consentService->AskForConsentFailed.Subscribe(this, &FacebookService::OnConsentFailed);
        consentService->ConsentChanged.Subscribe(this, &FacebookService::OnConsentChanged);
    }
    InitializeAutomatically();
}

void FacebookService::OnDeinitialize() {
    if (!consentService) return;
    consentService->AskForConsentFailed.Unsubscribe(this, &FacebookService::OnConsentFailed);
    consentService->ConsentChanged.Unsubscribe(this, &FacebookService::OnConsentChanged);
}

// The start of the network

bool FacebookService::IsSdkInitialized() const {
    return SocialNetwork::IsReady();
}

void FacebookService::InitializeAutomatically() {
    // Consent is asked last, as that check may log a warning that is of no use when no automatic
    // start is wanted.
    if (!IsSdkInitialized() && configNode->initializeAutomatically && HasAdvertisingIdConsent()) InitializeSdk();
}

void FacebookService::InitializeSdk() {
    // IsReady can still be false after Init was called; initStarted covers that time until
    // OnInitComplete.
    if (IsSdkInitialized() || initStarted) return;
    initStarted = true;
    // A std::logic_error is also a std::exception, so its handler has to stand first. It leaves
    // initStarted set, and later calls then return at once.
    try {
        StartSdk();
    } catch (const std::logic_error& error) {  // the settings are wrong: another try would fail, too
        Log::ErrorFormat("{0} :: {1} :: FB.Init failed: {2}", ClassName, "InitializeSdk", error.what());
    } catch (const std::exception& error) {
        Log::ErrorFormat("{0} :: {1} :: Unexpected FB.Init error: {2}", ClassName, "InitializeSdk", error.what());
        // Cleared so that a later call can try again.
        initStarted = false;
    }
}

void FacebookService::StartSdk() {
    SocialNetworkOptions options;
    options.appId = configNode->appId;
    options.clientToken = configNode->clientToken;
    options.cookie = configNode->cookie;
    // The library logs when the SDK itself shows messages of the Info level.
    options.logging = Log::CanDisplayLog(FilteredLogger::Severity::Info);
    options.status = configNode->status;
    options.xfbml = configNode->xfbml;
    // The library may call back after this method has returned, so the callbacks hold a Ref and
    // test it before use.
    const Ref self = this;
    SocialNetwork::Init(
        options,
        [self](bool isHidden) {
            if (self) self->OnVisibilityChanged(isHidden);
        },
        [self] {
            if (self) self->OnInitComplete();
        });
}

void FacebookService::OnInitComplete() {
    Log::InfoFormat("{0} :: {1}", ClassName, "OnInitComplete");
    initStarted = false;
    // Both consents are applied before Activate and before the waiting events go out, so that
    // these already fall under the player's choice.
    ApplyLegalConsent();
    ApplyAdvertisingIdConsent();
    SocialNetwork::Activate();
    // The exchange empties the member first, so an event queued during the loop cannot disturb it.
    // SdkInitialized comes after the loop, so events that its listeners log follow the older ones.
    for (const FbEvent& event : std::exchange(eventsQueue, {}))
        SocialNetwork::LogEvent(event.eventName, event.eventValue, event.parameters);
    SdkInitialized.Raise();
}

// True raises ViewWillShow: what is hidden is the game, behind the network's view.
void FacebookService::OnVisibilityChanged(bool isHidden) {
    Log::InfoFormat("{0} :: {1} :: {2}", ClassName, "OnVisibilityChanged", isHidden);
    (isHidden ? ViewWillShow : ViewClosed).Raise();
}

// What the player has agreed to

void FacebookService::OnConsentChanged(ConsentType kind) {
    // Before the start a change of legal consent needs no action, because OnInitComplete reads the
    // status afresh. A change of the advertising consent may be what the automatic start has
    // waited for.
    if (IsSdkInitialized()) {
        if (kind == ConsentType::Legal) ApplyLegalConsent();
    } else if (kind == ConsentType::AdvertisingIdentifier) {
        InitializeAutomatically();
    }
}

void FacebookService::OnConsentFailed(std::string error) {
    Log::InfoFormat("{0} :: {1} :: {2}", ClassName, "ConsentFailed", error);
}

ConsentStatus FacebookService::AdvertisingIdConsent() const {
    return consentService ? consentService->GetFirstConsent(ConsentType::AdvertisingIdentifier).Status
                          : ConsentStatus::Unknown;
}

// True for any status but Unknown, a refusal included: Denied lets the library start, and
// ApplyAdvertisingIdConsent then turns tracking off. Unavailable also counts, with a warning.
bool FacebookService::HasAdvertisingIdConsent() const {
    const ConsentStatus status = AdvertisingIdConsent();
    if (status == ConsentStatus::Unavailable)
        Log::WarningFormat(
            "{0} :: {1} :: Advertising ID Consent Status Unavailable. Check Consent Service configuration, Facebook "
            "required Advertising Id consent for proper working.",
            ClassName, "HasAdvertisingIdConsents");
    return status != ConsentStatus::Unknown;
}

// Any status but Granted, Unknown without a service included, turns automatic logging off.
void FacebookService::ApplyLegalConsent() {
    const ConsentStatus status =
        consentService ? consentService->GetConsentStatus(ConsentServiceId) : ConsentStatus::Unknown;
    Log::InfoFormat("{0} :: {1} :: {2}", ClassName, "SetLegalConsent", status);
    const bool isGranted = status == ConsentStatus::Granted;
    if (isGranted) SocialNetwork::SetDataOptions({});
    SocialNetwork::SetAutoLog(isGranted);
}

void FacebookService::ApplyAdvertisingIdConsent() {
    const ConsentStatus status = AdvertisingIdConsent();
    Log::InfoFormat("{0} :: {1} :: {2}", ClassName, "SetAdvertisingIdConsent", status);
    // Unknown and Unavailable are no answer from the player, so the library's tracking setting is
    // left as it is.
    if (status == ConsentStatus::Granted || status == ConsentStatus::Denied)
        SocialNetwork::SetTracking(status == ConsentStatus::Granted);
}

DESCRIBE(IFacebookService, ICoreService) {
    IS_INTERFACE;
    MARK(Initialization::ServiceIdentifyingTypeAttribute());
}
DESCRIBE(FacebookService, IFacebookService) {
    // OnInitialize fetches the consent service once and reads its status right away, so that
    // service has to be up before.
    MARK(InitializeAfterServicesAttribute{"Quorvane.Privacy.IConsentService",
                                          "Quorvane.AdvertisingId.IAdvertisingIdService"});
}

}  // namespace Quorvane::Facebook
