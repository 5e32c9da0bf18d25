/*
 * Takes calls from other threads to the main thread through one of two ways. As long as the queue
 * in pending exists, calls are posted there and the component runs them on its updates; otherwise
 * they go to ThreadUtility. Once the SDK's host component is initialized, the component withdraws
 * the queue, empties it a last time and destroys its own object.
 */
#include "sdk/privacy_analytics/remote_config/RemoteConfigHostComponentHandler.h"

#include <mutex>

#include "engine/core/Static.h"
#include "engine/core/Threads.h"
#include "engine/scene/Scenes.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/foundation/core/IHostComponentService.h"
#include "sdk/foundation/core/ThreadUtility.h"
#include "sdk/foundation/logging/Log.h"

using namespace engine;

namespace Quorvane::Firebase {

using Self = RemoteConfigHostComponentHandler;

static std::mutex lock;
static Static<std::shared_ptr<WorkQueue>> pending;  // null without a component that runs it

void Self::InvokeOnMainThread(const char* name, std::function<void()> callback) {
    {
        // Checking and posting under one lock means a call either lands in the queue before
        // OnUpdate withdraws it, and so gets into the last drain, or finds null and takes the
        // other way.
        std::lock_guard guard(lock);
        if (pending)
            return pending->Post([name, callback = std::move(callback)] {
                Log::InfoFormat("[RemoteConfigHostComponent] {0}", name);
                callback();
            });
    }
    Utility::ThreadUtility::ExecuteOnMainThread(std::move(callback));
}

static bool IsHostRunning() {
    const auto* host = Core::HostComponent();
    return host && host->IsInitialized();
}

void Self::CreateRemoteConfigHostComponent() {
    // A repeated start while the queue exists adds no second component.
    if (pending || IsHostRunning()) return;
    SceneObject* object = SceneObject::Create("RemoteConfigHostComponent");
    Scenes::Keep(object);
    object->Add<RemoteConfigHostComponent>();
    std::lock_guard guard(lock);
    pending = std::make_shared<WorkQueue>();
}

void RemoteConfigHostComponent::OnUpdate() {
    // This copy keeps the queue alive after pending is cleared.
    const std::shared_ptr<WorkQueue> calls = pending;
    calls->Drain("a callback of remote configuration");
    if (!IsHostRunning()) return;
    {
        std::lock_guard guard(lock);
        pending = nullptr;
    }
    calls->Drain("a callback of remote configuration");  // what has come since
    Destroy(Host());
}

DESCRIBE(RemoteConfigHostComponent, Component) {}

}  // namespace Quorvane::Firebase
