#include "sdk/privacy_analytics/analytics/FirebaseService.h"

#include "engine/core/Describe.h"
#include "engine/storage/SettingsStore.h"
#include "engine/text/Text.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/foundation/core/ServiceAttributes.h"
#include "sdk/foundation/core/ThreadUtility.h"

using namespace engine;

namespace Quorvane::Firebase {

static JavaRef Analytics() { return Java::Class("com.halvorn.sdk.firebase.core.Analytics"); }

void FirebaseService::OnInitialize() {
    JavaListener listener("com.halvorn.sdk.firebase.core.EngineProxyListener");
    listener.On("AppInstanceIdReceived", [](std::string id) {
        Utility::ThreadUtility::ExecuteOnMainThread([id] {
            if (auto* service = Core::GetService<IFirebaseService>()) service->SetAppInstanceId(id);
        });
    });
    const JavaValue bridge = Analytics().Call("getInstance");
    bridge.Call("setEngineProxyListener", listener);
    bridge.Call("getAppInstanceId");
}

void FirebaseService::LogEvent(const std::string& eventName) { Analytics().Call("logEvent", eventName); }

void FirebaseService::LogEvent(const std::string& eventName, const EventParameters& parameters) {
    const JavaRef bundle = Java::New("android.os.Bundle");
    constexpr std::pair<const char*, const char*> setters[] = {{"bool", "putBoolean"}, {"int", "putInt"},
                                                               {"long", "putLong"},    {"float", "putFloat"},
                                                               {"double", "putDouble"}, {"text", "putString"}};
    for (const auto& [key, value] : parameters)
        for (const auto& [kind, setter] : setters)
            if (value.Fits(kind, false)) {
                bundle.Call(setter, key, value);
                break;
            }
    Analytics().Call("logEvent", eventName, bundle);
}

void FirebaseService::LogEventOnce(const std::string& eventName) {
    const std::string key = "event_" + eventName + "_tracked";
    if (SettingsStore::GetInt(key) != 0) return;
    SettingsStore::SetInt(key, 1);
    LogEvent(eventName);
}

void FirebaseService::SetConsent(bool consents) {
    const bool isNew = !hasAskedForConsent || consents != hasConsent;
    hasAskedForConsent = true;
    hasConsent = consents;
    if (isNew) HasConsentChanged.Raise(consents);
    Analytics().Call("setConsent", consents);
}

void FirebaseService::SetUserId(const std::string& userId) { Analytics().Call("setUserId", userId); }

void FirebaseService::SetUserPropertyString(const std::string& name, const std::optional<std::string>& value) {
    constexpr int longest = 36;
    Analytics().Call("setUserProperty", name, value ? std::optional(Cut16(*value, longest)) : std::nullopt);
}

DESCRIBE(IFirebaseService, ICoreService) {
    IS_INTERFACE;
    MARK(Initialization::ServiceIdentifyingTypeAttribute());
    MARK(Initialization::ServiceInitializationConfigurationAttribute{true});
}
DESCRIBE(FirebaseService, IFirebaseService) { MARK(RequiredServicesAttribute{"Quorvane.Privacy.IConsentService"}); }

}  // namespace Quorvane::Firebase
