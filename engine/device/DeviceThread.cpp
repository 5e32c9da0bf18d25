/*
 * Runs posted functions one after another on a single background thread, fed by the frame loop.
 * Post only stores a call; in the device phase HandOverDueCalls moves the due ones to a ready
 * queue, from which the thread takes them. One mutex guards both queues and is released while a
 * call runs, so a call may post again. With a clock kept by hand, the frame then waits for the
 * thread to fall idle.
 */
#include "engine/device/DeviceThread.h"

#include <condition_variable>
#include <thread>

#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/core/Loop.h"
#include "engine/core/Task.h"
#include "engine/core/World.h"

namespace engine {

namespace {

struct Call {
    double due;
    uint64_t frame;  ///< in which it was posted
    std::function<void()> run;
};

/// Waiting calls become due with the frames; the thread runs those that were handed over to it.
class Runner {
public:
    void Post(double seconds, std::function<void()> run) {
        std::lock_guard guard(lock);
        waiting.push_back({Clock::RealTime() + std::max(seconds, 0.0), Clock::FrameCount(), std::move(run)});
    }

    void HandOverDueCalls() {
        std::lock_guard guard(lock);
        constexpr double rounding = 1e-9;
        const double now = Clock::RealTime() + rounding;
        const uint64_t frame = Clock::FrameCount();
        // A call waits for a later frame even at 0 seconds: posted in frame 7, it runs in frame 8
        // at the earliest. One that posts itself again thus runs once a frame.
        const auto isLate = [&](const Call& call) { return call.due > now || call.frame >= frame; };
        const auto due = std::ranges::stable_partition(waiting, isLate);
        if (due.empty()) return;
        std::ranges::stable_sort(due, {}, &Call::due);
        for (Call& call : due) ready.push_back(std::move(call.run));
        waiting.erase(due.begin(), due.end());
        if (!thread.joinable()) Start();
        changed.notify_all();
    }

    void WaitIdle() {
        std::unique_lock guard(lock);
        constexpr auto patience = std::chrono::seconds(5);
        if (!changed.wait_for(guard, patience, [&] { return ready.empty() && !isBusy; })) {
            guard.unlock();
            Log::Error("A call on the device thread has been running for 5 s: the frame goes on without it");
        }
    }

    // Locals are destroyed in reverse order, so the lock is released before the dropped calls go.
    // A captured object whose destructor posts would otherwise lock the mutex twice.
    void DropCalls() {
        std::vector<Call> droppedWaiting;
        std::deque<std::function<void()>> droppedReady;  // destroyed without the lock
        std::lock_guard guard(lock);
        droppedWaiting.swap(waiting);
        droppedReady.swap(ready);
    }

    bool IsCurrent() const { return std::this_thread::get_id() == id; }

private:
    // Called with the lock held, and Run begins by taking it, so `id` is set before the first call
    // can ask IsCurrent.
    void Start() {
        thread = std::thread([this] { Run(); });
        id = thread.get_id();
        std::atexit(&Runner::Join);
    }

    void Run() {
        std::unique_lock guard(lock);
        while (true) {
            changed.wait(guard, [&] { return isClosed || !ready.empty(); });
            if (isClosed) return;
            auto call = std::move(ready.front());
            ready.pop_front();
            isBusy = true;
            guard.unlock();
            try {
                call();
            } catch (...) {
                Log::Failure("device thread");
            }
            // What the call captured is destroyed without the lock but still as busy, so WaitIdle
            // waits for those destructors too.
            call = nullptr;
            guard.lock();
            isBusy = false;
            changed.notify_all();
        }
    }

    static void Join();

    std::mutex lock;
    std::condition_variable changed;
    std::vector<Call> waiting;
    std::deque<std::function<void()>> ready;
    std::thread thread;
    std::atomic<std::thread::id> id;
    bool isBusy = false, isClosed = false;
};

Runner& TheRunner() {
    static auto* runner = new Runner;
    return *runner;
}

// At exit the thread ends the call in hand and leaves the queued ones unrun. The lock must be free
// before the join, since the thread needs it to see `isClosed`.
void Runner::Join() {
    Runner& runner = TheRunner();
    {
        std::lock_guard guard(runner.lock);
        runner.isClosed = true;
        runner.changed.notify_all();
    }
    runner.thread.join();
}

void RunDeviceThread() {
    TheRunner().HandOverDueCalls();
    if (Clock::IsByHand()) TheRunner().WaitIdle();
}
PHASE_HOOK(Phase::Device, RunDeviceThread);

void DropDeviceCalls() {
    TheRunner().DropCalls();
    TheRunner().WaitIdle();
    TheRunner().DropCalls();  // those that the last one posted
}
RESTART_HOOK(RestartStage::Queues, DropDeviceCalls);

}  // namespace

void DeviceThread::Post(double seconds, std::function<void()> call) {
    TheRunner().Post(seconds, std::move(call));
}
bool DeviceThread::IsCurrent() {
    return TheRunner().IsCurrent();
}

void RunLater(double seconds, std::function<void()> call) {
    if (seconds <= 0) return Yield().WhenEnded(std::move(call));
    // Delay is given milliseconds: 0.05 s becomes 50.
    Delay(seconds * 1000).WhenEnded([call = std::move(call)] { MainQueue::Post(call); });
}

}  // namespace engine
