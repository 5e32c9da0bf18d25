/*
 * Turns the two reports of the Java side into C++ events, each sent through OnMainThread and
 * dropped when the proxy is gone.
 */
#include "sdk/privacy_analytics/app_events/AndroidTikTokEventsProxy.h"

#include "sdk/foundation/core/MainThreadCall.h"

using Quorvane::Utility::OnMainThread;

namespace Quorvane::TikTokAppEvents::Android {

engine::JavaListener AndroidTikTokEventsProxy::MakeListener() {
    // A shared pointer here would let the Java listener keep the proxy alive after its service.
    const std::weak_ptr weak = weak_from_this();
    engine::JavaListener listener("com.halvorn.tiktokappevents.TikTokAppEventsProxy");
    listener.On("OnSDKInitializeSucceeded", OnMainThread([weak] {
                    if (const auto self = weak.lock()) self->SDKInitializationSucceeded.Raise();
                }));
    listener.On("OnSDKInitializeFailed", OnMainThread([weak](int code, std::string message) {
                    if (const auto self = weak.lock()) self->SDKInitializationFailed.Raise(code, message);
                }));
    return listener;
}

}  // namespace Quorvane::TikTokAppEvents::Android
