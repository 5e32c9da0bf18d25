/*
 * Brings callbacks from other threads to the main thread through one queue, and runs named work on
 * worker threads with log entries for start and result. ExecuteOnMainThread fills the queue and
 * InvokeAwaitingCallbacks empties it, so the latter has to be called regularly on the main thread.
 * Which thread is the main one is recorded by a hook after the first scene.
 */
#include "sdk/foundation/core/ThreadUtility.h"

#include "engine/core/World.h"
#include "engine/scene/Scenes.h"
#include "sdk/foundation/logging/Log.h"

using namespace engine;

namespace Quorvane::Utility {

static WorkQueue& AwaitingCallbacks() {
    // Never deleted, so a thread that still posts while the process ends finds a living queue.
    static auto* queue = new WorkQueue;
    return *queue;
}
static void DropAwaitingCallbacks() {
    AwaitingCallbacks().Clear();
}
// Callbacks left over from before a restart must not run after it.
RESTART_HOOK(RestartStage::Queues, DropAwaitingCallbacks);

/// Runs before the facade's first use.
static void RecordMainThread() {
    ThreadUtility::SetMainThreadId();
}
PROCESS_HOOK(AfterFirstScene, RecordMainThread);

void ThreadUtility::SetMainThreadId() {
    mainThreadId = std::this_thread::get_id();
}
bool ThreadUtility::IsMainThread() {
    return mainThreadId == std::this_thread::get_id();
}

void ThreadUtility::ExecuteOnMainThread(std::function<void()> callback) {
    if (!callback) return;
    // Until the main thread is recorded this holds for every thread, so early callbacks wait in
    // the queue too.
    if (!IsMainThread()) return AwaitingCallbacks().Post(std::move(callback));
    // The callback below runs all the same. The warning is about the queue: as long as nobody
    // empties it, callbacks from other threads stay there.
    if (!wasDispatched)
        Log::Warning(
            "The main thread dispatcher was never called. Call ThreadUtility.InvokeAwaitingCallbacks in each "
            "frame or install the host component service.");
    callback();
}

void ThreadUtility::InvokeAwaitingCallbacks() {
    // Set before the queue is emptied, so that a callback which calls ExecuteOnMainThread itself
    // does not set off the warning.
    wasDispatched = true;
    AwaitingCallbacks().Drain("a callback for the main thread");
}

/// The end of the work on its thread, whatever has become of it.
static void Report(const std::string& name, const char* result, const std::function<void()>& callback) {
    Log::InfoFormat("[Thread / {0}] Result: {1}", name, result);
    if (callback) callback();
}

Task<> ThreadUtility::RunMethodInThread(std::string name, std::function<void()> targetMethod,
                                        std::function<void()> callback) {
    // Captures copies, since the work may run after the caller's arguments are gone.
    return Workers::Run([=] {
        if (!targetMethod) return Log::Error("Target method passed to the thread is null");
        const char* result = "Success";
        Log::InfoFormat("[Thread / {0}] Started", name);
        try {
            targetMethod();
        } catch (const std::exception& error) {
            // The exception ends here: it reaches the caller's callback neither as an error nor as
            // an argument, only the log and the result text show it.
            Log::ErrorFormat("Exception while executing thread:\n{0}", error.what());
            result = "Unexpected error";
        }
        Report(name, result, callback);
    });
}

Task<> ThreadUtility::RunMethodInThreadAsync(std::string name, std::function<Task<>()> asyncTargetMethod,
                                             std::function<void()> callback) {
    return Workers::Run([=] {
        if (!asyncTargetMethod) return Log::Error("Target method passed to the thread is null");
        Log::InfoFormat("[Thread / {0}] Started", name);
        Task<> work;
        try {
            // The method can throw before it has handed back a task. That is turned into a failed
            // task, so both kinds of failure take the same way through the continuation below.
            work = asyncTargetMethod();
        } catch (const std::exception&) {
            const Completion<> failed;
            failed.Fail(std::current_exception());
            work = failed.GetTask();
        }
        // Only attaches the continuation, so the function on the worker may return before the
        // asynchronous work has ended. Code that needs the end of the work should use the
        // callback.
        work.WhenEnded([=] {
            const char* result = work.IsCancelled() ? "Async task cancelled." : "Success";
            try {
                // Called for what it throws, not for a value: an exception from the work comes out
                // here and replaces the result text chosen above.
                work.Result();
            } catch (const std::exception& error) {
                Log::ErrorFormat("Exception while executing thread:\n{0}", error.what());
                result = "Unexpected error";
            }
            Report(name, result, callback);
        });
    });
}

}  // namespace Quorvane::Utility
