#pragma once
#include "engine/device/Java.h"

namespace Quorvane::CrossPromo {

/// What the web-view library tells its events to. They come on the library's thread.
class AndroidCallbackHandler : public engine::JavaListener {
public:
    using Callback = std::function<void(std::string adId, std::string eventId, std::string data)>;

    explicit AndroidCallbackHandler(Callback callback)
        : JavaListener("com.halvorn.crosspromotion.WebViewAdEventListener") {
        On("OnAdEventReceived", std::move(callback));
    }
};

}  // namespace Quorvane::CrossPromo
