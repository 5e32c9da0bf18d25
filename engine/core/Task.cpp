/*
 * Holds the untemplated parts of asynchronous work: cancelling, real-time timers and waiting for a
 * later frame. In Delay the timer and the cancel call compete for one entry in the timer map, and
 * whichever removes it decides the result. Callbacks run after the lock is released, so they may
 * add timers or cancel in turn.
 */
#include "engine/core/Task.h"

#include <algorithm>
#include <map>

#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/core/Loop.h"
#include "engine/core/World.h"

namespace engine {

void detail::LogLostError(const std::exception_ptr& error) {
    try {
        std::rethrow_exception(error);
    } catch (...) {
        Log::Failure("task that nobody awaits");
    }
}

struct CancelToken::State {
    std::mutex lock;
    bool isCancelled = false;
    uint64_t last = 0;
    std::map<uint64_t, std::function<void()>> calls;
};

bool CancelToken::IsCancelled() const {
    if (!state) return false;
    std::lock_guard guard(state->lock);
    return state->isCancelled;
}

uint64_t CancelToken::WhenCancelled(std::function<void()> call) const {
    // Numbers start at 1, so 0 means that nothing was registered, and Forget(0) erases nothing.
    if (!state) return 0;
    {
        std::lock_guard guard(state->lock);
        // Test and registration share one lock, so a Cancel on another thread either finds the
        // call in the map or makes it run below.
        if (!state->isCancelled) {
            state->calls[++state->last] = std::move(call);
            return state->last;
        }
    }
    call();
    return 0;
}

void CancelToken::Forget(uint64_t call) const {
    if (!state) return;
    std::lock_guard guard(state->lock);
    state->calls.erase(call);
}

CancelSource::CancelSource() {
    token.state = std::make_shared<CancelToken::State>();
}

CancelSource::CancelSource(const std::vector<CancelToken>& linked) : CancelSource() {
    // The copy shares this source's state and keeps it alive for as long as the other token holds
    // the call.
    for (const CancelToken& other : linked) other.WhenCancelled([own = *this] { own.Cancel(); });
}

void CancelSource::Cancel() const {
    std::map<uint64_t, std::function<void()>> calls;
    {
        std::lock_guard guard(token.state->lock);
        token.state->isCancelled = true;
        // Emptying the map means a second Cancel finds no calls to repeat.
        calls.swap(token.state->calls);
    }
    for (auto& [number, call] : calls) call();
}

namespace {
/// Rings once: when its time has come, or before that when it is called off.
struct Timer {
    double due;
    std::function<void(bool inTime)> ring;
};
std::mutex timerLock;
std::map<uint64_t, Timer>& Timers() {
    static auto* timers = new std::map<uint64_t, Timer>;
    return *timers;
}

uint64_t AddTimer(double milliseconds, std::function<void(bool)> ring) {
    static uint64_t last = 0;
    std::lock_guard guard(timerLock);
    Timers()[++last] = {Clock::RealTime() + milliseconds / 1000, std::move(ring)};
    return last;
}

void Ring(uint64_t number, bool inTime) {
    std::function<void(bool)> ring;
    {
        std::lock_guard guard(timerLock);
        // Extracting under the lock lets just one caller have the ring; a later one finds no entry
        // and does nothing.
        if (auto timer = Timers().extract(number)) ring = std::move(timer.mapped().ring);
    }
    if (ring) ring(inTime);
}

void RingTimers() {
    std::vector<std::pair<double, uint64_t>> due;
    {
        std::lock_guard guard(timerLock);
        constexpr double rounding = 1e-9;
        const double now = Clock::RealTime() + rounding;
        for (const auto& [number, timer] : Timers())
            if (timer.due <= now) due.emplace_back(timer.due, number);
    }
    // Rings by due time, then by number: timer 9 due at 1.5 s comes before timer 7 due at 2.0 s.
    // One called off by an earlier ring is skipped in Ring.
    std::ranges::sort(due);
    for (const auto& [time, number] : due) Ring(number, true);
}
PHASE_HOOK(Phase::DelayedCalls, RingTimers);

void ForgetTimers() {
    std::map<uint64_t, Timer> dropped;  // destroyed without the lock
    // Declared after `dropped`, so the lock is released before the callbacks and what they hold
    // are destroyed.
    std::lock_guard guard(timerLock);
    dropped.swap(Timers());
}
RESTART_HOOK(RestartStage::Queues, ForgetTimers);
}  // namespace

void CancelSource::CancelAfter(double milliseconds) const {
    AddTimer(milliseconds, [own = *this](bool) { own.Cancel(); });
}

Task<bool> Delay(double milliseconds, CancelToken token) {
    Completion<bool> passed;
    if (token.IsCancelled() || milliseconds <= 0) {
        // Cancellation wins over a zero wait: 0 ms with a cancelled token gives false.
        passed.Set(!token.IsCancelled());
    } else {
        const uint64_t timer = AddTimer(milliseconds, [passed](bool inTime) { passed.Set(inTime); });
        const uint64_t watch = token.WhenCancelled([timer] { Ring(timer, false); });
        // Takes the cancel call back when the delay ends, so that a long-lived token does not
        // gather one for each delay.
        passed.GetTask().WhenEnded([token, watch] { token.Forget(watch); });
    }
    return passed.GetTask();
}

static void SetInLaterFrame(Completion<> next, uint64_t frame) {
    MainQueue::Post([next, frame] {
        // Asked in frame 7, this posts itself again until it runs with a count of 8 or more.
        if (Clock::FrameCount() > frame)
            next.Set();
        else
            SetInLaterFrame(next, frame);
    });
}

Task<> Yield() {
    Completion<> next;
    SetInLaterFrame(next, Clock::FrameCount());
    return next.GetTask();
}

}  // namespace engine
