#include "engine/core/Task.h"

#include <algorithm>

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
    std::vector<std::function<void()>> calls;
};

bool CancelToken::IsCancelled() const {
    if (!state) return false;
    std::lock_guard guard(state->lock);
    return state->isCancelled;
}

void CancelToken::WhenCancelled(std::function<void()> call) const {
    if (!state) return;
    {
        std::lock_guard guard(state->lock);
        if (!state->isCancelled) return state->calls.push_back(std::move(call));
    }
    call();
}

CancelSource::CancelSource() { token.state = std::make_shared<CancelToken::State>(); }

CancelSource::CancelSource(const std::vector<CancelToken>& linked) : CancelSource() {
    for (const CancelToken& other : linked) other.WhenCancelled([own = *this] { own.Cancel(); });
}

void CancelSource::Cancel() const {
    std::vector<std::function<void()>> calls;
    {
        std::lock_guard guard(token.state->lock);
        token.state->isCancelled = true;
        calls.swap(token.state->calls);
    }
    for (auto& call : calls) call();
}

namespace {
struct Timer {
    double due;
    std::function<void()> ring;
};
std::mutex timerLock;
std::vector<Timer>& Timers() {
    static auto* timers = new std::vector<Timer>;
    return *timers;
}

void AddTimer(double milliseconds, std::function<void()> ring) {
    std::lock_guard guard(timerLock);
    Timers().push_back({Clock::RealTime() + milliseconds / 1000, std::move(ring)});
}

void RingTimers() {
    std::vector<Timer> due;
    {
        std::lock_guard guard(timerLock);
        constexpr double rounding = 1e-9;
        const double now = Clock::RealTime() + rounding;
        const auto rest = std::ranges::stable_partition(Timers(), [&](const Timer& timer) { return timer.due > now; });
        due.assign(std::make_move_iterator(rest.begin()), std::make_move_iterator(rest.end()));
        Timers().erase(rest.begin(), rest.end());
    }
    std::ranges::stable_sort(due, {}, &Timer::due);
    for (const Timer& timer : due) timer.ring();
}
PHASE_HOOK(Phase::DelayedCalls, RingTimers);

void ForgetTimers() {
    std::vector<Timer> dropped;
    std::lock_guard guard(timerLock);
    dropped.swap(Timers());
}
RESTART_HOOK(RestartStage::Queues, ForgetTimers);
}  // namespace

void CancelSource::CancelAfter(double milliseconds) const {
    AddTimer(milliseconds, [own = *this] { own.Cancel(); });
}

Task<bool> Delay(double milliseconds, CancelToken token) {
    Completion<bool> passed;
    if (token.IsCancelled())
        passed.Set(false);
    else if (milliseconds <= 0)
        passed.Set(true);
    else {
        AddTimer(milliseconds, [passed] { passed.Set(true); });
        token.WhenCancelled([passed] { passed.Set(false); });
    }
    return passed.GetTask();
}

static void SetInLaterFrame(Completion<> next, uint64_t frame) {
    MainQueue::Post([next, frame] {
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
