#include "sdk/privacy_analytics/crash_reporting/AndroidFirebaseCrashlyticsService.h"

#include "engine/core/Describe.h"
#include "engine/device/Java.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/foundation/core/ServiceAttributes.h"
#include "sdk/foundation/logging/Log.h"
#include "sdk/privacy_analytics/analytics/AnalyticsConsent.h"

using namespace Quorvane::Privacy;

namespace Quorvane::Firebase {

namespace Android {

/// A phone without crash reports must not stop whoever wants to add to them.
template <class... Args>
static void Report(const char* method, const Args&... arguments) {
    try {
        engine::Java::Class("com.halvorn.sdk.firebase.FCrashlytics").Call(method, arguments...);
    } catch (const engine::JavaError& error) {
        Log::WarningFormat("{0} {1} failed: {2}", "AndroidFirebaseCrashlyticsService", method, error.what());
    }
}

void AndroidFirebaseCrashlyticsService::OnInitialize() {
    if (!ApplyConsent())
        Core::GetService<IConsentService>()->ConsentChanged.Subscribe(
            this, &AndroidFirebaseCrashlyticsService::OnConsentChanged);
}

void AndroidFirebaseCrashlyticsService::OnConsentChanged(ConsentType consentType) {
    if (Contains(consentType, ConsentType::Legal)) ApplyConsent();
}

bool AndroidFirebaseCrashlyticsService::ApplyConsent() {
    const std::optional<bool> consent = FindAnalyticsConsent(*Core::GetService<IConsentService>());
    if (consent) SetCrashlyticsCollectionEnabled(*consent);
    return consent.has_value();
}

void AndroidFirebaseCrashlyticsService::SetCustomKey(const std::string& key, const std::string& value) {
    Report("setCustomKey", key, value);
}
void AndroidFirebaseCrashlyticsService::SetCustomKey(const std::string& key, int value) {
    Report("setCustomKey", key, value);
}
void AndroidFirebaseCrashlyticsService::SetCustomKey(const std::string& key, float value) {
    Report("setCustomKey", key, value);
}
void AndroidFirebaseCrashlyticsService::SetCustomKey(const std::string& key, bool value) {
    Report("setCustomKey", key, value);
}
void AndroidFirebaseCrashlyticsService::LogMessage(const std::string& message) {
    Report("logMessage", message);
}
void AndroidFirebaseCrashlyticsService::SetUserId(const std::string& identifier) {
    Report("setUserId", identifier);
}
void AndroidFirebaseCrashlyticsService::LogException(const std::exception& error) {
    Log::InfoFormat("{0} {1} Exception '{2}' not sent. Method obsolete", "AndroidFirebaseCrashlyticsService",
                    "LogException", error.what());
}
void AndroidFirebaseCrashlyticsService::LogException(const std::string& errorMessage) {
    Report("reportException", errorMessage);
}
void AndroidFirebaseCrashlyticsService::SetCrashlyticsCollectionEnabled(bool enabled) {
    Report("setCrashlyticsCollectionEnabled", enabled);
}

DESCRIBE(AndroidFirebaseCrashlyticsService, IFirebaseCrashlyticsService) {
    MARK(RequiredServicesAttribute{"Quorvane.Firebase.IFirebaseService"});
}

}  // namespace Android

DESCRIBE(IFirebaseCrashlyticsService, ICoreService) {
    IS_INTERFACE;
    MARK(Initialization::ServiceIdentifyingTypeAttribute());
    MARK(Initialization::ServiceInitializationConfigurationAttribute{true});
}

}  // namespace Quorvane::Firebase
