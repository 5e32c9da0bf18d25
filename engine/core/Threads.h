#pragma once
#include <deque>
#include <functional>
#include <mutex>
#include <type_traits>
#include <vector>

namespace engine {

/// True on the thread that runs the frame loop.
bool IsMainThread();

/// Calls waiting to be run by whoever drains them. Any thread may post.
class WorkQueue {
public:
    void Post(std::function<void()> call);
    /// For what was waiting already: goes on also in a pass that is under way.
    void PostResume(std::function<void()> call);
    /// Runs what was posted before, in order; a failing call is logged under `name` and the next one runs.
    void Drain(const char* name);
    void Clear();
    bool IsEmpty() const;

private:
    struct Entry {
        std::function<void()> call;
        bool isResume;
    };
    mutable std::mutex lock;
    std::deque<Entry> entries;
};

/// Runs calls on the main thread, in the frame's due work.
class MainQueue {
public:
    static void Post(std::function<void()> call);
    static WorkQueue& Get();
};

template <class T>
class Task;

/// Four threads for work that would hold up a frame.
class Workers {
public:
    /// The function's result or error as a task. Include Task.h.
    template <class F>
    static Task<std::invoke_result_t<F>> Run(F work);
    static void Post(std::function<void()> job);
    /// For tests: until every job is done.
    static void WaitIdle();
    /// At the end of the program: finishes what runs and drops what is posted later.
    static void Join();
};

}  // namespace engine
