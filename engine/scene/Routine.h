#pragma once
#include <coroutine>
#include <functional>
#include <memory>
#include <string>
#include <type_traits>
#include <vector>

#include "engine/core/Ref.h"
#include "engine/core/Task.h"

namespace engine {

class Component;
class RoutineRunner;

/// Whether a routine ends when its object is hidden.
enum class WhenHidden { End, GoOn };

// What a routine can wait for.
struct NextFrame {};
struct PhysicsStep {};  ///< after the contact calls of the next step
struct EndOfFrame {};
struct Seconds {  ///< game time
    explicit Seconds(double seconds) : seconds(seconds) {}
    double seconds;
};
struct RealSeconds {
    explicit RealSeconds(double seconds) : seconds(seconds) {}
    double seconds;
};
struct Until {  ///< asked once a frame, from the next frame on
    explicit Until(std::function<bool()> condition) : condition(std::move(condition)) {}
    std::function<bool()> condition;
};

namespace detail {

struct RoutineState;

struct RoutineWait {
    enum class For { Nothing, Frame, GameTime, RealTime, Condition, Step, EndOfFrame, Routine } what = For::Nothing;
    double until = 0;
    std::function<bool()> condition;
    std::shared_ptr<RoutineState> routine;
    uint64_t frame = 0, turn = 0;  ///< when the wait began
};

}  // namespace detail

/// A started routine; copies name the same one.
class RoutineHandle {
public:
    RoutineHandle() = default;
    explicit RoutineHandle(std::shared_ptr<detail::RoutineState> state) : state(std::move(state)) {}
    bool IsRunning() const;

private:
    friend class Routine;
    friend class RoutineRunner;
    std::shared_ptr<detail::RoutineState> state;
};

/// A coroutine of a component that resumes on later frames. Started by `StartRoutine(Lift(body), "Lift")`.
/// It takes Refs and values, never references that can die before it resumes.
class [[nodiscard]] Routine {
public:
    struct promise_type;
    using Handle = std::coroutine_handle<promise_type>;

    Routine(Routine&& other) noexcept : handle(std::exchange(other.handle, nullptr)) {}
    Routine(const Routine&) = delete;
    ~Routine() {
        if (handle) handle.destroy();
    }

private:
    friend class RoutineRunner;
    explicit Routine(Handle handle) : handle(handle) {}
    Handle handle;
};

/// Suspends until the runner finds the wait fulfilled.
struct RoutineAwaiter {
    Routine::promise_type& promise;
    bool isReady;

    bool await_ready() const noexcept { return isReady; }
    void await_suspend(Routine::Handle) const noexcept {}
    void await_resume() const noexcept {}
};

struct Routine::promise_type {
    detail::RoutineState* state = nullptr;

    Routine get_return_object() { return Routine(Handle::from_promise(*this)); }
    std::suspend_always initial_suspend() const noexcept { return {}; }
    std::suspend_always final_suspend() const noexcept { return {}; }
    void return_void() const noexcept {}
    void unhandled_exception() const;

    RoutineAwaiter await_transform(NextFrame) { return Wait({detail::RoutineWait::For::Frame}); }
    RoutineAwaiter await_transform(PhysicsStep) { return Wait({detail::RoutineWait::For::Step}); }
    RoutineAwaiter await_transform(EndOfFrame) { return Wait({detail::RoutineWait::For::EndOfFrame}); }
    RoutineAwaiter await_transform(Seconds wait);
    RoutineAwaiter await_transform(RealSeconds wait);
    RoutineAwaiter await_transform(Until wait) {
        return Wait({detail::RoutineWait::For::Condition, 0, std::move(wait.condition)});
    }
    /// Goes on as soon as the other one ends; ends with it when that is stopped.
    RoutineAwaiter await_transform(const RoutineHandle& other);
    /// Runs another routine as a part of this one.
    RoutineAwaiter await_transform(Routine part);
    /// Anything that says when it is done: a scene load, a request.
    template <class Operation>
    requires requires(const Operation& operation) { operation.IsDone(); }
    RoutineAwaiter await_transform(Operation operation) {
        return Wait({detail::RoutineWait::For::Condition, 0,
                     [operation = std::move(operation)] { return operation.IsDone(); }});
    }
    /// The task's result, or its error.
    template <class T>
    auto await_transform(Task<T> task) {
        struct TaskAwaiter : RoutineAwaiter {
            Task<T> task;
            T await_resume() const {
                if constexpr (std::is_void_v<T>)
                    task.Result();
                else
                    return task.Result();
            }
        };
        return TaskAwaiter{Wait({detail::RoutineWait::For::Condition, 0, [task] { return task.IsDone(); }}), task};
    }

private:
    RoutineAwaiter Wait(detail::RoutineWait wait);
};

}  // namespace engine
