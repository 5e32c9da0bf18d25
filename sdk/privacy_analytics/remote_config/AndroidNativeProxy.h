#pragma once
#include "sdk/privacy_analytics/remote_config/AndroidFetchData.h"
#include "sdk/privacy_analytics/remote_config/INativeProxy.h"

namespace Quorvane::Firebase::Android {

/// Reads what the phone reports on its own thread and hands it to the main thread.
class AndroidNativeProxy : public INativeProxy<AndroidFetchData> {
public:
    engine::JavaListener listener{"com.quorvane.firebase.remoteconfig.engineproxy.JavaNativeProxy"};

    void Build(std::weak_ptr<IFirebaseFetchCallbacksHandler<AndroidFetchData>> handler) override;
};

}  // namespace Quorvane::Firebase::Android
