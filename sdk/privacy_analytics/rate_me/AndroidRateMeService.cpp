#include "sdk/privacy_analytics/rate_me/AndroidRateMeService.h"

#include "engine/core/Describe.h"
#include "engine/device/Java.h"
#include "sdk/foundation/core/ServiceAttributes.h"
#include "sdk/foundation/core/ThreadUtility.h"
#include "sdk/foundation/logging/Log.h"

using namespace engine;

namespace Quorvane::RateMe {

namespace Android {

void AndroidRateMeService::LaunchReviewFlow(std::function<void()> callback) {
    Log::InfoFormat("{0}: Launching review flow.", "AndroidRateMeService");
    JavaListener listener("com.halvorn.rateme.RateMeProxy");
    listener.On("OnReviewFlowFinished", [self = Ref(this), callback] {
        Utility::ThreadUtility::ExecuteOnMainThread([self, callback] {
            if (self) self->ReviewFlowFinished.Raise();
            if (callback) callback();
        });
    });
    Java::Class("com.halvorn.rateme.RateMe").Call("requestAndLaunchReviewFlow", listener);
}

DESCRIBE(AndroidRateMeService, IRateMeService) { MARK(RequiredServicesAttribute()); }

}  // namespace Android

DESCRIBE(IRateMeService, ICoreService) {
    IS_INTERFACE;
    MARK(Initialization::ServiceIdentifyingTypeAttribute());
}

}  // namespace Quorvane::RateMe
