#include "sdk/privacy_analytics/crash_reporting/AndroidFirebaseCrashlyticsService.h"

#include "engine/core/Describe.h"
#include "engine/device/Java.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/foundation/core/ServiceAttributes.h"
#include "sdk/foundation/logging/Log.h"
#include "sdk/privacy_analytics/consent/IConsentService.h"

using namespace Quorvane::Privacy;

namespace Quorvane::Firebase {

namespace Android {

using Self = AndroidFirebaseCrashlyticsService;

template <class... Args>
static void Report(const char* method, const Args&... arguments) {
    engine::Java::Class("com.halvorn.sdk.firebase.FCrashlytics").Call(method, arguments...);
}

void Self::OnInitialize() {
    if (!ApplyConsent()) Core::GetService<IConsentService>()->ConsentChanged.Subscribe(this, &Self::OnConsentChanged);
}

void Self::OnConsentChanged(ConsentType consentType) {
    if (Contains(consentType, ConsentType::Legal)) ApplyConsent();
}

bool Self::ApplyConsent() {
    const ConsentStatus status = Core::GetService<IConsentService>()->GetConsentStatus("42vRvlulK96R-F");
    const bool isDecided = status == ConsentStatus::Granted || status == ConsentStatus::Denied;
    if (isDecided) SetCrashlyticsCollectionEnabled(status == ConsentStatus::Granted);
    return isDecided;
}

void Self::SetCustomKey(const std::string& key, const std::string& value) { Report("setCustomKey", key, value); }
void Self::SetCustomKey(const std::string& key, int value) { Report("setCustomKey", key, value); }
void Self::SetCustomKey(const std::string& key, float value) { Report("setCustomKey", key, value); }
void Self::SetCustomKey(const std::string& key, bool value) { Report("setCustomKey", key, value); }
void Self::LogMessage(const std::string& message) { Report("logMessage", message); }
void Self::SetUserId(const std::string& identifier) { Report("setUserId", identifier); }
void Self::LogException(const std::exception& error) {
    Log::InfoFormat("{0} {1} Exception '{2}' not sent. Method obsolete", "AndroidFirebaseCrashlyticsService",
                    "LogException", error.what());
}
void Self::LogException(const std::string& errorMessage) { Report("reportException", errorMessage); }
void Self::SetCrashlyticsCollectionEnabled(bool enabled) { Report("setCrashlyticsCollectionEnabled", enabled); }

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
