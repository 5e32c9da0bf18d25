#include "sdk/privacy_analytics/crash_reporting/AndroidFirebaseCrashlyticsService.h"

#include "engine/core/Describe.h"
#include "engine/device/Java.h"
#include "sdk/foundation/core/ServiceAttributes.h"
#include "sdk/foundation/logging/Log.h"

namespace Quorvane::Firebase {

namespace Android {

using Self = AndroidFirebaseCrashlyticsService;

template <class... Args>
static void Report(const char* method, const Args&... arguments) {
    engine::Java::Class("com.halvorn.sdk.firebase.FCrashlytics").Call(method, arguments...);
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
