/*
 * Runs coroutines and delayed calls of components in passes started by the phase hooks. A routine
 * runs at once up to its first co_await that suspends, which stores a RoutineWait in its state; a
 * later pass that finds the wait met resumes it. Every ending goes through End, which destroys the
 * coroutine frame and then resumes or stops the routines waiting for it. Delayed calls sit in a
 * list of their own and leave it before they run. Both lists are shared by all components and have
 * no lock, so they must be used from one thread.
 */
#include "engine/scene/RoutineRunner.h"

#include <algorithm>

#include "engine/core/Clock.h"
#include "engine/core/Loop.h"
#include "engine/core/World.h"

namespace engine {

using detail::RoutineState;
using detail::RoutineWait;
using For = detail::RoutineWait::For;

namespace {
// Holds each routine until End erases it. Handles and waiters may keep a state longer, but not its
// coroutine frame.
std::vector<std::shared_ptr<RoutineState>> running;
/// Counts passes and waits, so that a wait begun in a pass is not met by the same pass.
uint64_t turn = 0;
// Summed frame times can fall just short: ten times 0.1 adds up to 0.9999999999999999, which
// should still meet a wait of 1.
constexpr double Rounding = 1e-9;

struct DelayedCall {
    uint64_t number;  ///< in order of asking
    double due;
    uint64_t frame;  ///< when it was asked for
    Ref<Component> owner;
    Handler<> call;
    Ref<Object> doomed;  ///< for DestroyAfter, in place of a call
};
std::vector<DelayedCall> calls;

void AddDelayed(double seconds, Ref<Component> owner, Handler<> call, Ref<Object> doomed) {
    static uint64_t last = 0;
    // A negative delay counts as 0. The frame is stored because even a delay of 0 waits for a
    // later frame.
    calls.push_back(
        {++last, Clock::Time() + std::max(seconds, 0.0), Clock::FrameCount(), owner, std::move(call), doomed});
}

std::string Describe(const RoutineState& routine) {
    return (routine.owner ? routine.owner->Describe() : "a destroyed component") + ", routine " + routine.name;
}
}  // namespace

// Waits

RoutineAwaiter Routine::promise_type::Wait(RoutineWait wait) {
    wait.frame = Clock::FrameCount();
    // If a pass took turn 7, a wait begun during it gets 8 or more, and ResumeWhere leaves it for
    // a later pass.
    wait.turn = ++turn;
    state->wait = std::move(wait);
    return {*this, false};
}

RoutineAwaiter Routine::promise_type::await_transform(Seconds wait) {
    return Wait({For::GameTime, Clock::Time() + wait.seconds, nullptr});
}

RoutineAwaiter Routine::promise_type::await_transform(RealSeconds wait) {
    return Wait({For::RealTime, Clock::RealTime() + wait.seconds, nullptr});
}

RoutineAwaiter Routine::promise_type::await_transform(const RoutineHandle& other) {
    // A routine that finished normally lets this one go on without suspending. One that was
    // stopped marks this one stopped too; it then suspends, and Resume ends it.
    if (!other.IsRunning() && !state->isStopped) {
        if (other.state && other.state->isStopped) state->isStopped = true;
        return {*this, !state->isStopped};
    }
    if (other.IsRunning()) other.state->waiters.push_back(state->shared_from_this());
    return Wait({For::Routine, 0, nullptr, other.state});
}

RoutineAwaiter Routine::promise_type::await_transform(Routine part) {
    Component* owner = state->owner;
    // This empty wait is met by no pass. It only suspends a stopped routine so that Resume can end
    // it.
    if (!owner || state->isStopped) return Wait({});
    // The part inherits name and hiding rule, so stopping by name or hiding the object treats both
    // alike.
    auto started = RoutineRunner::Begin(*owner, std::move(part), state->name, state->whenHidden);
    // The part may already have finished in its first stretch, and then there is nothing to stop
    // later.
    if (started->isRunning) state->part = started;
    return await_transform(RoutineHandle(started));
}

// Not rethrowing takes the coroutine to its final suspension, so a failed routine ends like a
// finished one and its waiters go on.
void Routine::promise_type::unhandled_exception() const {
    Log::Failure(Describe(*state));
}

bool RoutineHandle::IsRunning() const {
    return state && state->isRunning;
}

// Running

std::shared_ptr<RoutineState> RoutineRunner::Begin(Component& owner, Routine routine, std::string_view name,
                                                   WhenHidden whenHidden) {
    auto state = std::make_shared<RoutineState>();
    // Takes the handle away so that the destructor of `routine` doesn't destroy the running
    // coroutine.
    state->handle = std::exchange(routine.handle, nullptr);
    state->handle.promise().state = state.get();
    state->owner = &owner;
    state->name = name;
    state->whenHidden = whenHidden;
    owner.hasRoutines = true;
    // Must be listed before the first Resume, which may already end the routine and erase it.
    running.push_back(state);
    Resume(state);
    return state;
}

RoutineHandle RoutineRunner::Start(Component& owner, Routine routine, std::string_view name, WhenHidden whenHidden) {
    const bool isHidden = !owner.Host()->IsActive();
    // A refused routine is never resumed; its frame is freed when the parameter is destroyed, and
    // the caller gets an empty handle.
    if (owner.isDestroyed || (isHidden && whenHidden == WhenHidden::End)) {
        Log::Warning("routine " + std::string(name) + " can't start: " + owner.Describe() + " is not active");
        return {};
    }
    return RoutineHandle(Begin(owner, std::move(routine), name, whenHidden));
}

void RoutineRunner::Resume(const std::shared_ptr<State>& routine) {
    routine->isInStep = true;
    routine->handle.resume();
    routine->isInStep = false;
    // A routine that was stopped during its own step counts as stopped even if it ran to its end,
    // so its waiters stop as well.
    if (routine->handle.done())
        End(routine, !routine->isStopped);
    else if (routine->isStopped)
        End(routine, false);
}

void RoutineRunner::End(const std::shared_ptr<State>& routine, bool goesOn) {
    // Cleared before anything else runs, this flag breaks the circle: stopping the part below
    // reaches this routine as a waiter and passes it over.
    if (!routine->isRunning) return;
    routine->isRunning = false;
    routine->isStopped = !goesOn;
    std::erase(running, routine);
    // Both are moved out first, because destroying the frame runs destructors of its locals, which
    // may call back into the runner.
    const auto part = std::exchange(routine->part, nullptr);
    const auto waiters = std::exchange(routine->waiters, {});
    std::exchange(routine->handle, nullptr).destroy();
    if (part) Stop(part);
    for (const auto& waiter : waiters) {
        // The list can hold routines that have since ended or now wait for something else.
        if (!waiter->isRunning || waiter->wait.routine != routine) continue;
        waiter->wait = {};
        if (waiter->part == routine) waiter->part = nullptr;
        if (goesOn)
            Resume(waiter);
        else
            Stop(waiter);
    }
}

void RoutineRunner::Stop(const std::shared_ptr<State>& routine) {
    if (!routine || !routine->isRunning) return;
    routine->isStopped = true;
    // A coroutine can't be destroyed while it runs. One that stops itself goes on to its next
    // suspension, where Resume ends it.
    if (!routine->isInStep) End(routine, false);
}

void RoutineRunner::Stop(Component& owner, std::string_view name) {
    // Stopping erases from `running` and can stop waiters too, so the loop goes over a copy.
    for (const auto& routine : std::vector(running))
        if (routine->owner == &owner && routine->name == name) Stop(routine);
}

void RoutineRunner::StopAll(Component& owner) {
    for (const auto& routine : std::vector(running))
        if (routine->owner == &owner) Stop(routine);
}

void RoutineRunner::Hide(Component& owner) {
    for (const auto& routine : std::vector(running))
        if (routine->owner == &owner && routine->whenHidden == WhenHidden::End) Stop(routine);
}

// The flags spare components that never used routines or delayed calls the search through the
// shared lists.
void RoutineRunner::Forget(Component& owner) {
    if (owner.hasRoutines) StopAll(owner);
    if (owner.hasCalls) DropCalls(owner, nullptr);
}

template <class IsDue>
void RoutineRunner::ResumeWhere(IsDue isDue) {
    const uint64_t thisTurn = ++turn;
    // The copy keeps every state alive through the pass; routines started meanwhile are not in it.
    for (const auto& routine : std::vector(running)) {
        const RoutineWait& wait = routine->wait;
        if (!routine->isRunning || routine->isInStep || wait.turn > thisTurn) continue;
        bool due = false;
        try {
            due = isDue(wait);
        } catch (...) {
            Log::Failure(Describe(*routine) + ", condition");
            // A condition that throws ends its routine, but as finished: waiters go on.
            End(routine, true);
        }
        // The condition itself may have stopped the routine.
        if (due && routine->isRunning) Resume(routine);
    }
}

void RoutineRunner::AfterStep() {
    ResumeWhere([](const RoutineWait& wait) { return wait.what == For::Step; });
}

void RoutineRunner::AtEndOfFrame() {
    ResumeWhere([](const RoutineWait& wait) { return wait.what == For::EndOfFrame; });
}

void RoutineRunner::InFrame() {
    ResumeWhere([](const RoutineWait& wait) {
        // A wait is never met in the frame it began, so Seconds(0) resumes in a later frame. The
        // step and end-of-frame passes go by turn alone.
        if (wait.frame == Clock::FrameCount()) return false;
        switch (wait.what) {
            case For::Frame:
                return true;
            case For::GameTime:
                return Clock::Time() + Rounding >= wait.until;
            case For::RealTime:
                return Clock::RealTime() + Rounding >= wait.until;
            case For::Condition:
                // Calls a copy, so the condition outlives whatever it does to the routine's wait.
                return std::function(wait.condition)();
            default:
                return false;
        }
    });
}

// Delayed calls

void RoutineRunner::AddCall(Component& owner, double seconds, Handler<> call) {
    owner.hasCalls = true;
    AddDelayed(seconds, &owner, std::move(call), nullptr);
}

// A null `call` drops all calls of the owner. Entries of DestroyAfter have no owner and are not
// matched.
void RoutineRunner::DropCalls(Component& owner, const Handler<>* call) {
    std::erase_if(calls,
                  [&](const DelayedCall& entry) { return entry.owner == &owner && (!call || entry.call == *call); });
}

void DestroyAfter(Object* doomed, double seconds) {
    if (doomed) AddDelayed(seconds, nullptr, {}, doomed);
}

void RoutineRunner::RunCalls() {
    std::vector<std::pair<double, uint64_t>> due;
    for (const DelayedCall& entry : calls)
        if (entry.frame != Clock::FrameCount() && entry.due <= Clock::Time() + Rounding)
            due.emplace_back(entry.due, entry.number);
    // Pairs sort by due time, then by number, so calls due at the same time run in the order they
    // were asked for.
    std::ranges::sort(due);
    for (const auto& [time, number] : due) {
        const auto entry = std::ranges::find(calls, number, &DelayedCall::number);
        if (entry == calls.end()) continue;  // an earlier call has cancelled it
        // Moved out and erased before running, since the call may add or drop entries and so move
        // the vector's contents.
        const DelayedCall next = std::move(*entry);
        calls.erase(entry);
        Destroy(next.doomed);
        try {
            next.call();
        } catch (...) {
            Log::Failure(next.call.Describe() + ", delayed call");
        }
    }
}

void RoutineRunner::Reset() {
    for (const auto& routine : std::vector(running)) Stop(routine);
    // Cleared last, so calls added by destructors of the stopped routines go too.
    calls.clear();
}

PHASE_HOOK(Phase::StepRoutines, RoutineRunner::AfterStep);
PHASE_HOOK(Phase::DelayedCalls, RoutineRunner::RunCalls);
PHASE_HOOK(Phase::Routines, RoutineRunner::InFrame);
PHASE_HOOK(Phase::EndOfFrame, RoutineRunner::AtEndOfFrame);
RESTART_HOOK(RestartStage::Queues, RoutineRunner::Reset);

// The component's side

RoutineHandle Component::StartRoutine(Routine routine, std::string_view name, WhenHidden whenHidden) {
    return RoutineRunner::Start(*this, std::move(routine), name, whenHidden);
}
void Component::StopRoutine(const RoutineHandle& routine) {
    RoutineRunner::Stop(routine);
}
void Component::StopRoutine(std::string_view name) {
    RoutineRunner::Stop(*this, name);
}
void Component::StopRoutines() {
    RoutineRunner::StopAll(*this);
}
void Component::AddCall(double seconds, Handler<> call) {
    RoutineRunner::AddCall(*this, seconds, std::move(call));
}
void Component::DropCalls(const Handler<>& call) {
    RoutineRunner::DropCalls(*this, &call);
}
void Component::CancelCalls() {
    RoutineRunner::DropCalls(*this, nullptr);
}

}  // namespace engine
