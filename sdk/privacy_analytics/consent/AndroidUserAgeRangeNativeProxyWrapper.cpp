/*
 * Asks the Android side for the player's age signal and brings the answer back.
 * CheckAgeRangeResult attaches a handler to a Java listener and starts the request; the reply
 * passes through the main thread to OnUserAgeRangeCallback, which logs it, reports it to analytics
 * and then tells the caller.
 */
#include "sdk/privacy_analytics/consent/AndroidUserAgeRangeNativeProxyWrapper.h"

#include "engine/core/Describe.h"
#include "engine/device/Java.h"
#include "sdk/foundation/core/MainThreadCall.h"
#include "sdk/foundation/logging/Log.h"
#include "sdk/privacy_analytics/consent/UserAgeRangeAnalytics.h"

using namespace engine;

namespace Quorvane::Privacy::UserAgeRange::Android {

using AgeCallback = std::function<void(const UserAgeRangeResult&)>;

static void OnUserAgeRangeCallback(const AgeCallback& callback, const std::string& status, const std::string& reason) {
    Log::InfoFormat("{0}::{1} AgeRangeStatus: {2}, Reason: {3}", "AndroidUserAgeRangeNativeProxy",
                    "OnUserAgeRangeCallback", status, reason);
    UserAgeRangeAnalytics::LogAgeComplianceResult(status, reason);
    // The caller learns the status only; the reason stays in the log and analytics. An empty
    // callback is allowed.
    if (callback) callback(UserAgeRangeResult(status));
}

void AndroidUserAgeRangeNativeProxyWrapper::CheckAgeRangeResult(int ageRange, AgeCallback callback) {
    Log::InfoFormat("{0} {1} Age => {2}", "AndroidUserAgeRangeNativeProxyWrapper", "CheckAgeRangeResult", ageRange);
    JavaListener listener("com.halvorn.useragerange.UserAgeRangeProxy");
    // The callback is copied into the handler, so it outlives this method. The handler is attached
    // before the request starts, or a quick answer could be missed.
    listener.On("UserAgeRangeCallback", Utility::OnMainThread([callback](std::string status, std::string reason) {
                    OnUserAgeRangeCallback(callback, status, reason);
                }));
    Java::Class("com.halvorn.useragerange.UserAgeRangeManager").Call("getAgeSignal", ageRange, listener);
}

DESCRIBE(AndroidUserAgeRangeNativeProxyWrapper, UserAgeRangeNativeProxyWrapper) {}

}  // namespace Quorvane::Privacy::UserAgeRange::Android
