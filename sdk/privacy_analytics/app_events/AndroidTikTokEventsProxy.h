#pragma once
#include <memory>

#include "engine/core/Event.h"
#include "engine/device/Java.h"

namespace Quorvane::TikTokAppEvents::Android {

/// Hears how the start of the phone's library has ended. The events come on the main thread.
class AndroidTikTokEventsProxy : public std::enable_shared_from_this<AndroidTikTokEventsProxy> {
public:
    engine::Event<int, std::string> SDKInitializationFailed;  ///< code, message
    engine::Event<> SDKInitializationSucceeded;

    /// What the phone calls.
    engine::JavaListener MakeListener();
};

}  // namespace Quorvane::TikTokAppEvents::Android
