/*
 * Starts the Java review flow and turns its report into ReviewFlowFinished on the main thread. The
 * overload with a callback adds a one-time subscriber to that event, then takes the same path as
 * the plain call.
 */
#include "sdk/privacy_analytics/rate_me/AndroidRateMeService.h"

#include "engine/core/Describe.h"
#include "engine/device/Java.h"
#include "sdk/foundation/core/MainThreadCall.h"
#include "sdk/foundation/core/ServiceAttributes.h"
#include "sdk/foundation/logging/Log.h"

using namespace engine;

namespace Quorvane::RateMe {

namespace Android {

void AndroidRateMeService::LaunchReviewFlow() {
    Log::InfoFormat("{0}: Launching review flow.", "AndroidRateMeService");
    JavaListener listener("com.halvorn.rateme.RateMeProxy");
    // The report may arrive after the service is gone, so the reference is tested before the event
    // is raised.
    listener.On("OnReviewFlowFinished", Utility::OnMainThread([self = Ref(this)] {
                    if (self) self->ReviewFlowFinished.Raise();
                }));
    Java::Class("com.halvorn.rateme.RateMe").Call("requestAndLaunchReviewFlow", listener);
}

void AndroidRateMeService::LaunchReviewFlow(std::function<void()> callback) {
    if (callback) {
        // The handler needs its own token, which exists only once Subscribe has returned. Both
        // sides share this slot, filled before the flow starts.
        const auto token = std::make_shared<Event<>::Token>();
        *token = ReviewFlowFinished.Subscribe([self = Ref(this), token, callback = std::move(callback)] {
            // Unsubscribing comes first: a callback that launches another flow is then not run
            // again when that flow ends.
            if (self) self->ReviewFlowFinished.Unsubscribe(*token);
            callback();
        });
    }
    // Launching after subscribing means that even an immediate finish is seen. An empty callback
    // still launches the flow.
    LaunchReviewFlow();
}

DESCRIBE(AndroidRateMeService, IRateMeService) {
    MARK(RequiredServicesAttribute());
}

}  // namespace Android

DESCRIBE(IRateMeService, ICoreService) {
    IS_INTERFACE;
    MARK(Initialization::ServiceIdentifyingTypeAttribute());
}

}  // namespace Quorvane::RateMe
