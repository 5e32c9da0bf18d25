/*
 * Moves work between threads through mutex-guarded queues that someone drains, one of them drained
 * by a phase hook, and through a pool whose threads start with the first job. Calls run outside
 * the locks, so they can post again themselves. An exception from a call is logged and the next
 * call still runs. The pool is joined at exit, and jobs posted after that are dropped.
 */
#include "engine/core/Threads.h"

#include <algorithm>
#include <condition_variable>
#include <thread>
#include <utility>

#include "engine/core/Log.h"
#include "engine/core/Loop.h"
#include "engine/core/World.h"

namespace engine {

static const std::thread::id mainThread = std::this_thread::get_id();
bool IsMainThread() {
    return std::this_thread::get_id() == mainThread;
}

void WorkQueue::Post(std::function<void()> call) {
    std::lock_guard guard(lock);
    entries.push_back({std::move(call), false});
}

void WorkQueue::PostResume(std::function<void()> call) {
    std::lock_guard guard(lock);
    entries.push_back({std::move(call), true});
}

void WorkQueue::Drain(const char* name) {
    std::deque<Entry> due;
    {
        std::lock_guard guard(lock);
        due.swap(entries);
    }
    // Each round runs without the lock, then picks up only the resumes posted meanwhile. With A
    // and B queued, and A posting C and the resume R, this pass runs A, B, R and leaves C for the
    // next Drain.
    while (!due.empty()) {
        for (Entry& entry : due) {
            try {
                std::exchange(entry.call, nullptr)();
            } catch (...) {
                Log::Failure(name);
            }
        }
        due.clear();
        std::lock_guard guard(lock);
        const auto posted = std::ranges::stable_partition(entries, &Entry::isResume);
        due.assign(std::make_move_iterator(entries.begin()), std::make_move_iterator(posted.begin()));
        entries.erase(entries.begin(), posted.begin());
    }
}

void WorkQueue::Clear() {
    std::deque<Entry> dropped;  // destroyed without the lock
    // Taken after `dropped` is declared, so it is released first and the destructor of a captured
    // object can post here without a deadlock.
    std::lock_guard guard(lock);
    dropped.swap(entries);
}

bool WorkQueue::IsEmpty() const {
    std::lock_guard guard(lock);
    return entries.empty();
}

WorkQueue& MainQueue::Get() {
    static auto* queue = new WorkQueue;
    return *queue;
}
void MainQueue::Post(std::function<void()> call) {
    Get().Post(std::move(call));
}

static void DrainMainQueue() {
    MainQueue::Get().Drain("main queue");
}
PHASE_HOOK(Phase::Queue, DrainMainQueue);
static void EmptyMainQueue() {
    MainQueue::Get().Clear();
}
RESTART_HOOK(RestartStage::Queues, EmptyMainQueue);

namespace {
struct Pool {
    std::mutex lock;
    std::condition_variable changed;
    std::deque<std::function<void()>> jobs;
    std::vector<std::thread> threads;
    int busy = 0;
    bool isClosed = false;

    void Run() {
        std::unique_lock guard(lock);
        while (true) {
            changed.wait(guard, [&] { return isClosed || !jobs.empty(); });
            if (jobs.empty()) return;
            auto job = std::move(jobs.front());
            jobs.pop_front();
            // Raised under the same lock that took the job, so WaitIdle can't see an empty list
            // while a job is in hand.
            ++busy;
            guard.unlock();
            try {
                job();
            } catch (...) {
                Log::Failure("worker");
            }
            // The captures die before `busy` falls, so WaitIdle covers their destructors too.
            job = nullptr;
            guard.lock();
            --busy;
            changed.notify_all();
        }
    }
};
Pool& ThePool() {
    static auto* pool = new Pool;
    return *pool;
}
}  // namespace

void Workers::Post(std::function<void()> job) {
    Pool& pool = ThePool();
    std::lock_guard guard(pool.lock);
    if (pool.isClosed) return;
    if (pool.threads.empty()) {
        for (int i = 0; i < 4; ++i) pool.threads.emplace_back([&pool] { pool.Run(); });
        std::atexit(&Workers::Join);
    }
    pool.jobs.push_back(std::move(job));
    pool.changed.notify_one();
}

// A job must not call this: it counts as busy itself and would wait forever.
void Workers::WaitIdle() {
    Pool& pool = ThePool();
    std::unique_lock guard(pool.lock);
    pool.changed.wait(guard, [&] { return pool.jobs.empty() && pool.busy == 0; });
}

void Workers::Join() {
    Pool& pool = ThePool();
    {
        std::lock_guard guard(pool.lock);
        pool.isClosed = true;
        pool.jobs.clear();
        pool.changed.notify_all();
    }
    // Joined without the lock, because a worker needs it to finish its job and leave Run.
    for (std::thread& thread : pool.threads) thread.join();
    pool.threads.clear();
}

}  // namespace engine
