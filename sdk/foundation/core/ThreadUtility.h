#pragma once
#include <functional>
#include <string>
#include <thread>

#include "engine/core/Static.h"
#include "engine/core/Task.h"

namespace Quorvane::Utility {

/// Hands work of other threads to the main thread. Any thread.
class ThreadUtility {
public:
    /// False everywhere until the first scene has loaded.
    static bool IsMainThread();
    /// At once on the main thread, else in the next frame.
    static void ExecuteOnMainThread(std::function<void()> callback);
    /// Runs what other threads have queued; the host component calls it in every frame.
    static void InvokeAwaitingCallbacks();

    /// Runs work on another thread; `callback` follows there, whatever the outcome.
    static engine::Task<> RunMethodInThread(std::string name, std::function<void()> targetMethod,
                                            std::function<void()> callback = {});
    static engine::Task<> RunMethodInThreadAsync(std::string name, std::function<engine::Task<>()> asyncTargetMethod,
                                                 std::function<void()> callback = {});

    static void SetMainThreadId();

private:
    static inline engine::Static<std::thread::id> mainThreadId;
    static inline engine::Static<bool> wasDispatched = false;
};

}  // namespace Quorvane::Utility
