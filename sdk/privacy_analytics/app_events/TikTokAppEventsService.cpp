/*
 * Leads the network's library from its settings to tracking. OnInitialize takes the ids and tokens
 * from remote config or from the config node, and ConfigureAndStart passes them to the platform's
 * class. The library starts once the attribution provider runs and the advertising consent is no
 * longer Unknown; whichever comes last, OnAttributionProviderStarted or OnConsentChanged, sets it
 * off. After a successful start the legal consent switches tracking on or off, and later changes
 * of it do the same. OnDeinitialize clears the service references, which is how late answers
 * notice the stop.
 */
#include "sdk/privacy_analytics/app_events/TikTokAppEventsService.h"

#include <algorithm>
#include <array>

#include "engine/core/Describe.h"
#include "sdk/foundation/config/Config.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/foundation/logging/Log.h"

using Quorvane::Privacy::ConsentStatus;
using Quorvane::Privacy::ConsentType;

namespace Quorvane::TikTokAppEvents {

using Configuration::TikTokAppEventsConfigNode;
using Firebase::IFirebaseRemoteConfigService;

static constexpr const char* ConsentServiceId = "Z0TcXjY0P";  // of the network, at the consent platform

const std::string& TikTokAppEventsService::ClassName() const {
    return engine::Types::Of(typeid(*this)).name;
}

void TikTokAppEventsService::OnInitialize() {
    consentService = Core::GetService<Privacy::IConsentService>();
    attributionService = Core::GetService<Attribution::IAttributionService>();
    configNode = Core::Config()->GetConfigNode<TikTokAppEventsConfigNode>(TikTokAppEventsConfigNode::ConfigKey);
    // The two store ids come from the node alone; the four other texts are settled below.
    androidAppId = configNode->androidAppId;
    iosAppId = configNode->iosAppId;

    auto* remoteConfig = Core::GetService<IFirebaseRemoteConfigService>();
    // Without remote config there is nothing to wait for, and the start goes on within this call.
    if (!remoteConfig) {
        TakeNodeValues();
        return ConfigureAndStart();
    }
    // The service may have been stopped when the answer comes.
    const engine::Ref self = this;
    remoteConfig->FetchRemoteConfig(
        [self](const RemoteValues& values) {
            // OnDeinitialize clears consentService, so a null here tells that the service has
            // stopped even if the object still exists.
            if (!self || !self->consentService) return;
            self->TakeRemoteValues(values);
            self->ConfigureAndStart();
        },
        [self] {
            if (!self || !self->consentService) return;
            Log::WarningFormat("{0} :: Failed to fetch Firebase Remote Config. Using values from Config Node.",
                               self->ClassName());
            self->TakeNodeValues();
            self->ConfigureAndStart();
        });
}

void TikTokAppEventsService::OnDeinitialize() {
    if (sdkInitialized) Logout();
    // The stop may come before ConfigureAndStart has subscribed, for example while the remote
    // values are still on their way.
    if (consentService) {
        consentService->AskForConsentFailed.Unsubscribe(this, &TikTokAppEventsService::OnConsentFailed);
        consentService->ConsentChanged.Unsubscribe(this, &TikTokAppEventsService::OnConsentChanged);
    }
    if (attributionService)
        attributionService->AttributionProviderStarted.Unsubscribe(
            this, &TikTokAppEventsService::OnAttributionProviderStarted);
    // Cleared after the unsubscribing, which needs them.
    consentService = nullptr;
    attributionService = nullptr;
}

// Settings

struct TikTokAppEventsService::Source {
    using Node = TikTokAppEventsConfigNode;
    const char *name, *remoteKey;
    // Pointers to members say which field to fill and which node field to fall back on, so one
    // loop serves all the texts.
    std::string TikTokAppEventsService::*value;
    std::string Node::*nodeValue;

    // A further text needs a larger size here; a size above the number of entries would leave null
    // pointers in the rest.
    static std::array<Source, 4> All() {
        return {
            {{"androidTikTokAppId", "tiktok_app_id_android", &TikTokAppEventsService::androidTikTokAppId,
              &Node::androidTiktokAppId},
             {"androidAccessToken", "tiktok_access_token_android", &TikTokAppEventsService::androidAccessToken,
              &Node::androidAccessToken},
             {"iosTikTokAppId", "tiktok_app_id_apple", &TikTokAppEventsService::iosTikTokAppId, &Node::iosTiktokAppId},
             {"iosAccessToken", "tiktok_access_token_apple", &TikTokAppEventsService::iosAccessToken,
              &Node::iosAccessToken}}};
    }
};

// Settles each text on its own: if only tiktok_app_id_android holds "7", androidTikTokAppId
// becomes "7" and the other three come from the node.
void TikTokAppEventsService::TakeRemoteValues(const RemoteValues& values) {
    Log::InfoFormat("{0} :: {1}", ClassName(), "RemoteConfigFetchSucceededCallback");
    const auto remote = [&](const Source& source) {
        // No values at all, an absent key and an empty text all end as an empty string, which
        // means that the node's text is used.
        const std::string* found = values ? values->Find(source.remoteKey) : nullptr;
        return found ? *found : std::string();
    };
    const auto sources = Source::All();
    // The loop below would give the same values in this case; the early way out logs one warning
    // for the whole.
    if (std::ranges::all_of(sources, [&](const Source& source) { return remote(source).empty(); })) {
        Log::WarningFormat("{0} :: All TikTok remote config values are null or empty. Using values from Config Node.",
                           ClassName());
        return TakeNodeValues();
    }
    for (const Source& source : sources) {
        this->*source.value = remote(source);
        if ((this->*source.value).empty()) {
            this->*source.value = (*configNode).*source.nodeValue;
            Log::InfoFormat("{0} :: {1} missing in Remote Config under key '{2}'. Using value from Config Node.",
                            ClassName(), source.name, source.remoteKey);
        } else {
            Log::InfoFormat("{0} :: {1} taken from Remote Config under key '{2}'.", ClassName(), source.name,
                            source.remoteKey);
        }
    }
}

void TikTokAppEventsService::TakeNodeValues() {
    for (const Source& source : Source::All()) {
        this->*source.value = (*configNode).*source.nodeValue;
        Log::InfoFormat("{0} :: {1} taken from Config Node.", ClassName(), source.name);
    }
}

// The start

void TikTokAppEventsService::ConfigureAndStart() {
    // Filled by position, so the order must be that of TikTokConfigData. This comes first because
    // InitializeWhenReady may start the library at once.
    CreateTikTokConfig({androidAppId, androidAccessToken, androidTikTokAppId, iosAppId, iosAccessToken, iosTikTokAppId,
                        configNode->enableDebugMode});
    InitializeWhenReady();
    consentService->AskForConsentFailed.Subscribe(this, &TikTokAppEventsService::OnConsentFailed);
    consentService->ConsentChanged.Subscribe(this, &TikTokAppEventsService::OnConsentChanged);
}

void TikTokAppEventsService::InitializeWhenReady() {
    if (attributionService->IsAttributionProviderStarted()) return TakeUserAndInitialize();
    Log::InfoFormat("{0} :: Waiting for attribution provider to start before initializing SDK.", ClassName());
    attributionService->AttributionProviderStarted.Subscribe(this,
                                                             &TikTokAppEventsService::OnAttributionProviderStarted);
}

void TikTokAppEventsService::OnAttributionProviderStarted() {
    Log::InfoFormat("{0} :: {1}", ClassName(), "OnAttributionProviderStarted");
    attributionService->AttributionProviderStarted.Unsubscribe(this,
                                                               &TikTokAppEventsService::OnAttributionProviderStarted);
    TakeUserAndInitialize();
}

void TikTokAppEventsService::TakeUserAndInitialize() {
    // Taken even when consent still holds the start back, because OnConsentChanged later starts
    // the library without asking for the id again.
    userId = attributionService->UniqueDeviceId();
    if (!sdkInitialized && IsIdfaConsentResolvable()) InitializeSDK();
}

// Tells whether there is an answer, not whether it is yes. Unknown alone holds the start back;
// Unavailable lets it go on with a warning.
bool TikTokAppEventsService::IsIdfaConsentResolvable() const {
    constexpr const char* operation = "IsIdfaConsentResolvable";
    const ConsentStatus status = consentService->GetFirstConsent(ConsentType::AdvertisingIdentifier).Status;
    if (status == ConsentStatus::Unknown) {
        Log::InfoFormat("{0} :: {1} :: {2}", ClassName(), operation,
                        "Advertising ID consent status is Unknown. Waiting for user consent to be resolved before "
                        "initializing TikTok SDK.");
        return false;
    }
    if (status == ConsentStatus::Unavailable)
        Log::WarningFormat("{0} :: {1} :: {2}", ClassName(), operation,
                           "Advertising ID consent is Unavailable. Check Consent Service configuration. TikTok SDK "
                           "requires Advertising ID consent to work properly.");
    Log::InfoFormat("{0} :: {1} :: IDFA Consent Status: {2}", ClassName(), operation, status);
    return true;
}

void TikTokAppEventsService::InitializeSDK() {
    if (sdkInitialized)
        return Log::InfoFormat("{0} :: {1}", ClassName(), "SDK already initialized. Skipping initialization.");
    // The exchange gives the old value: false for the first call, which goes on, and true for a
    // second one while the first is still pending, which ends here.
    if (std::exchange(isInitializing, true)) return;
    InitializeSDKNative();
}

void TikTokAppEventsService::OnSDKInitialized() {
    // Both flags are set before the consent is read, because ActivateTracking and DisableTracking
    // refuse to work without sdkInitialized.
    isInitializing = false;
    sdkInitialized = true;
    if (userId.empty()) return Log::ErrorFormat("{0} :: {1}", ClassName(), "User identifier is null or empty.");
    if (!consentService) return;  // stopped meanwhile
    ReadLegalConsent();
}

void TikTokAppEventsService::OnSDKInitializationFailed(int code, const std::string& message) {
    // With isInitializing cleared, a later change of the advertising consent can try again.
    isInitializing = sdkInitialized = false;
    Log::ErrorFormat("{0} :: {1} :: {2}", ClassName(), code, message);
}

// What the player has agreed to

void TikTokAppEventsService::OnConsentFailed(std::string error) {
    Log::ErrorFormat("{0} :: {1} :: {2}", ClassName(), "OnConsentFailed", error);
}

void TikTokAppEventsService::OnConsentChanged(ConsentType kind) {
    if (kind == ConsentType::Legal && sdkInitialized) {  // else it is read when the library has started
        const ConsentStatus status = consentService->GetConsentStatus(ConsentServiceId);
        // Acts on a real change only: Granted after Granted does not call StartTrack and Identify
        // again.
        if (status != legalConsentStatus) SetLegalConsentStatus(status);
    }
    // The kind is tested first, so the advertising status is read and logged only when it matters.
    // If the provider has not started yet, OnAttributionProviderStarted takes over the start.
    if (kind != ConsentType::AdvertisingIdentifier || sdkInitialized || !IsIdfaConsentResolvable() ||
        !attributionService->IsAttributionProviderStarted())
        return;
    Log::InfoFormat(
        "{0} :: {1} :: consentType = {2} :: {3} and IsAttributionProviderStarted is true :: Will initialize SDK.",
        ClassName(), "OnConsentChanged", "AdvertisingIdentifier", "IsIdfaConsentResolvable");
    InitializeSDK();
}

void TikTokAppEventsService::ReadLegalConsent() {
    const ConsentStatus status = consentService->GetConsentStatus(ConsentServiceId);
    Log::InfoFormat("{0} :: Consent status for service id: '{1}' is: {2}", ClassName(), ConsentServiceId, status);
    // Set without comparing: legalConsentStatus begins as Unknown, and an Unknown read here must
    // still lead to DisableTracking.
    SetLegalConsentStatus(status);
}

void TikTokAppEventsService::SetLegalConsentStatus(ConsentStatus status) {
    legalConsentStatus = status;
    Log::InfoFormat("{0} :: {1} :: {2}", ClassName(), "SetLegalConsentStatus", status);
    // Anything but Granted, Unknown and Unavailable included, turns tracking off.
    status == ConsentStatus::Granted ? ActivateTracking() : DisableTracking();
}

void TikTokAppEventsService::ActivateTracking() {
    if (!sdkInitialized)
        return Log::ErrorFormat("{0} :: {1} {2}", ClassName(), "TikTok App Events SDK is not initialized.",
                                "Can't start tracking.");
    Log::InfoFormat("{0} :: {1}", ClassName(), "ActivateTracking");
    StartTrack();
    // StartTrack has already been called here; an empty id leaves out only Identify.
    if (userId.empty()) return Log::ErrorFormat("{0} :: {1}", ClassName(), "User identifier is null or empty.");
    Log::InfoFormat("{0} :: Identifying user", ClassName());
    Identify(userId);
}

// Does not call Logout, which is left to OnDeinitialize.
void TikTokAppEventsService::DisableTracking() {
    if (!sdkInitialized)
        return Log::ErrorFormat("{0} :: {1} {2}", ClassName(), "TikTok App Events SDK is not initialized.",
                                "Can't disable tracking.");
    Log::InfoFormat("{0} :: {1}", ClassName(), "DisableTracking");
    DisableTrack();
}

// Must list the same names as the enum in the header, since standard events are sent by the text
// NameOf finds.
ENUM(TikTokStandardEventName, ACHIEVE_LEVEL, ADD_PAYMENT_INFO, COMPLETE_TUTORIAL, CREATE_GROUP, CREATE_ROLE,
     GENERATE_LEAD, IN_APP_AD_CLICK, IN_APP_AD_IMPR, INSTALL_APP, JOIN_GROUP, LAUNCH_APP, LOGIN, RATE, REGISTRATION,
     SEARCH, SPEND_CREDITS, START_TRIAL, SUBSCRIBE, IMPRESSION_LEVEL_AD_REVENUE, UNLOCK_ACHIEVEMENT);

DESCRIBE(ITikTokAppEventsService, ICoreService) {
    IS_INTERFACE;
}
DESCRIBE(TikTokAppEventsService, ITikTokAppEventsService) {}

}  // namespace Quorvane::TikTokAppEvents
