/*
 * Passes analytics calls to the Java library and keeps its consent in step with the consent
 * service. `Initialize` installs the Java listener and, once the SDK is up, `CheckConsent`
 * subscribes to consent changes. A legal change runs `ManageConsent` for analytics and
 * `CheckGoogleAnalyticsConsent` for personalized ads. Events, the user id, user properties and the
 * session timeout need `Initialize` first; `HasStarted` drops them otherwise.
 */
#include "sdk/privacy_analytics/analytics/AndroidFirebase.h"

#include "engine/core/Describe.h"
#include "engine/storage/SettingsStore.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/foundation/core/ThreadUtility.h"
#include "sdk/foundation/logging/Log.h"
#include "sdk/privacy_analytics/analytics/AnalyticsConsent.h"

using namespace engine;
using namespace Quorvane::Privacy;

namespace Quorvane::Firebase::Android {

static constexpr const char* PersonalizedAdsId = "GqhZxB-iiydzEk";  // as the consent platform names them

static JavaRef Analytics() {
    return Java::Class("com.halvorn.sdk.firebase.core.Analytics");
}

static JavaListener AndroidFirebaseNativeProxy() {
    JavaListener listener("com.halvorn.sdk.firebase.core.EngineProxyListener");
    listener.On("AppInstanceIdReceived", [](std::string id) {
        // The service is looked up when the main thread runs this, not when Java calls, and may be
        // absent.
        Utility::ThreadUtility::ExecuteOnMainThread([id] {
            if (auto* service = Core::GetService<IFirebaseService>()) service->SetAppInstanceId(id);
        });
    });
    return listener;
}

void AndroidFirebase::Initialize() {
    if (isInitialized) return;
    const JavaValue bridge = Analytics().Call("getInstance");
    // The listener goes in before the id is requested, so the answer has somewhere to arrive.
    bridge.Call("setEngineProxyListener", AndroidFirebaseNativeProxy());
    bridge.Call("getAppInstanceId");
    // Set before the consent check, which may call `SetUserPropertyString`; that call would be
    // dropped while this is false.
    isInitialized = true;
    // The consent check needs the SDK's services, so it waits for the event if they aren't up yet.
    if (Core::IsInitialized())
        CheckConsent();
    else
        Core::InitializationSucceeded.Subscribe(shared_from_this(), &AndroidFirebase::CheckConsent);
}

void AndroidFirebase::CheckConsent() {
    // One check is enough, so the wait for the SDK ends here.
    Core::InitializationSucceeded.Unsubscribe(shared_from_this(), &AndroidFirebase::CheckConsent);
    auto* consents = Core::GetService<IConsentService>();
    if (!consents) return;
    consents->ConsentChanged.Subscribe(shared_from_this(), &AndroidFirebase::OnConsentChanged);
    // Consent may have been decided before the subscription, so the present state is handled like
    // a change.
    OnConsentChanged(ConsentType::Legal);
}

void AndroidFirebase::OnConsentChanged(ConsentType consentType) {
    if (!Contains(consentType, ConsentType::Legal)) return;
    ManageConsent();
    CheckGoogleAnalyticsConsent();
}

void AndroidFirebase::ManageConsent() {
    const auto* consents = Core::GetService<IConsentService>();
    if (!consents) return;
    const std::optional<bool> consent = FindAnalyticsConsent(*consents);
    // Without a decision, the answer depends on whether the player was asked: asked but undecided
    // counts as a refusal and sends false; not yet asked sends nothing.
    if (consent || consents->DidAskForConsent(ConsentType::Legal)) SetConsent(consent.value_or(false));
}

void AndroidFirebase::CheckGoogleAnalyticsConsent() {
    const auto* consents = Core::GetService<IConsentService>();
    if (!consents) return;
    const ConsentStatus status = consents->GetConsentStatus(PersonalizedAdsId);
    // Without a decision the property is left as it was.
    if (status == ConsentStatus::Unknown) return;
    if (status == ConsentStatus::Unavailable)
        return Log::Warning("Google Analytics for Firebase consent status is unavailable.");
    const bool isGranted = status == ConsentStatus::Granted;
    SetUserPropertyString("allow_personalized_ads", isGranted ? "true" : "false");
    Log::InfoFormat("Google Analytics for Firebase consent status {0}.", isGranted ? "granted" : "denied");
}

// Only warns: both `LogEvent` overloads go on to call Java whatever the status.
void AndroidFirebase::CheckConsentForLogEvent() const {
    const auto* consents = Core::GetService<IConsentService>();
    if (!consents) return;
    const ConsentStatus status = consents->GetConsentStatus(AnalyticsConsentId);
    if (status != ConsentStatus::Granted)
        Log::WarningFormat("Firebase Consent Status is '{0}'. Won't log Firebase events.", status);
}

// Puts each parameter into the bundle with the setter for its type. The first kind that fits wins,
// so the order of the table matters: a value fitting both `int` and `long` goes through `putInt`.
// One that fits no kind is left out.
static JavaRef CreateAndroidBundleFromDictionary(const EventParameters& parameters) {
    constexpr std::pair<const char*, const char*> setters[] = {{"bool", "putBoolean"},  {"int", "putInt"},
                                                               {"long", "putLong"},     {"float", "putFloat"},
                                                               {"double", "putDouble"}, {"text", "putString"}};
    const JavaRef bundle = Java::New("android.os.Bundle");
    for (const auto& [key, value] : parameters)
        for (const auto& [kind, setter] : setters)
            if (value.Fits(kind, false)) {
                bundle.Call(setter, key, value);
                break;
            }
    return bundle;
}

bool AndroidFirebase::HasStarted(const std::string& call) const {
    if (!isInitialized) Log::WarningFormat("Firebase is not initialized. {0} is dropped.", call);
    return isInitialized;
}

static std::string EventCall(const std::string& eventName) {
    return "Event '" + eventName + "'";
}

void AndroidFirebase::LogEvent(const std::string& eventName) {
    if (!HasStarted(EventCall(eventName))) return;
    CheckConsentForLogEvent();
    Analytics().Call("logEvent", eventName);
}

void AndroidFirebase::LogEvent(const std::string& eventName, const EventParameters& parameters) {
    if (!HasStarted(EventCall(eventName))) return;
    CheckConsentForLogEvent();
    Analytics().Call("logEvent", eventName, CreateAndroidBundleFromDictionary(parameters));
}

void AndroidFirebase::LogEventOnce(const std::string& eventName) {
    // `level_1` is remembered under `event_level_1_tracked`.
    const std::string key = "event_" + eventName + "_tracked";
    // The stored mark is tested first, so an event already logged returns without a warning.
    if (SettingsStore::GetInt(key) != 0 || !HasStarted(EventCall(eventName))) return;
    // Marked only after `HasStarted` agrees, so an event dropped before the start can still be
    // logged later.
    SettingsStore::SetInt(key, 1);
    LogEvent(eventName);
}

void AndroidFirebase::SetConsent(bool consents) {
    // The first decision counts as new even if it equals the default: an initial false still
    // raises the event, a second false doesn't.
    const bool isNew = !hasAskedForConsent || consents != hasConsent;
    hasAskedForConsent = true;
    hasConsent = consents;
    // Raised after the fields are set, so listeners that read `HasConsent` see the new value.
    if (isNew) HasConsentChanged.Raise(consents);
    // Java is told each time, even when nothing changed.
    Analytics().Call("setConsent", consents);
}

void AndroidFirebase::SetUserId(const std::string& userId) {
    if (HasStarted("The user's name")) Analytics().Call("setUserId", userId);
}
void AndroidFirebase::SetUserPropertyString(const std::string& name, const std::optional<std::string>& value) {
    if (HasStarted("User property '" + name + "'")) Analytics().Call("setUserProperty", name, value);
}
void AndroidFirebase::SetSessionTimeoutDuration(int64_t seconds) {
    constexpr int64_t milliseconds = 1000;
    // 1800 seconds go out as 1800000 milliseconds.
    if (HasStarted("The session's length")) Analytics().Call("setSessionTimeoutDuration", seconds * milliseconds);
}

DESCRIBE(AndroidFirebase, IFirebase) {}

}  // namespace Quorvane::Firebase::Android
