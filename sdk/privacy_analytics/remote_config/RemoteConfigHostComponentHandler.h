#pragma once
#include <functional>

#include "engine/scene/Component.h"

namespace Quorvane::Firebase {

/// Brings calls to the main thread, also before the SDK's own host component runs: a patch of the configuration may
/// be fetched before any service starts.
class RemoteConfigHostComponentHandler {
public:
    /// Any thread. The name is for the log.
    static void InvokeOnMainThread(const char* name, std::function<void()> callback);

    /// Before the first call in every start of the SDK. Main thread.
    static void CreateRemoteConfigHostComponent();
};

/// Runs the calls until the SDK's host component takes over.
class RemoteConfigHostComponent : public engine::Component {
public:
    void OnUpdate() override;
};

}  // namespace Quorvane::Firebase
