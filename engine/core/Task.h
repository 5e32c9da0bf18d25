#pragma once
#include <atomic>
#include <chrono>
#include <coroutine>
#include <exception>
#include <functional>
#include <memory>
#include <mutex>
#include <optional>
#include <vector>

#include "engine/core/Threads.h"

/// Asynchronous work without a scene object. It outlives scenes: keep Refs and test them after each wait.
namespace engine {

namespace detail {

/// A suspended coroutine; its locals go with it when it is never resumed.
class Suspended {
public:
    explicit Suspended(std::coroutine_handle<> handle) : handle(handle) {}
    Suspended(const Suspended&) = delete;
    ~Suspended() {
        if (handle) handle.destroy();
    }
    void Resume() { std::exchange(handle, nullptr).resume(); }

private:
    std::coroutine_handle<> handle;
};

void LogLostError(const std::exception_ptr& error);

/// What tasks and completions of one result share. `Nothing` stands for void.
struct Nothing {};
template <class T>
struct TaskState {
    using Stored = std::conditional_t<std::is_void_v<T>, Nothing, T>;
    enum class Outcome { Open, Done, Failed, Cancelled };

    ~TaskState() {
        if (error && !isErrorSeen) LogLostError(error);
    }
    bool End(Outcome how, std::optional<Stored> value, std::exception_ptr failure) {
        std::vector<std::function<void()>> waiting;
        {
            std::lock_guard guard(lock);
            if (outcome != Outcome::Open) return false;
            result = std::move(value);
            error = std::move(failure);
            outcome = how;
            waiting.swap(waiters);
        }
        for (auto& waiter : waiting) waiter();
        return true;
    }
    /// Runs at once when the work has ended, else on the thread that ends it.
    void WhenEnded(std::function<void()> waiter) {
        {
            std::lock_guard guard(lock);
            if (isAbandoned) return;
            if (outcome == Outcome::Open) return waiters.push_back(std::move(waiter));
        }
        waiter();
    }
    /// Nobody is left who could end the work: what waits for it can never go on and is let go.
    void Abandon() {
        std::vector<std::function<void()>> dropped;  // destroyed without the lock
        std::lock_guard guard(lock);
        isAbandoned = outcome == Outcome::Open;
        dropped.swap(waiters);
    }
    bool IsDone() const { return outcome != Outcome::Open; }

    std::mutex lock;
    std::atomic<Outcome> outcome{Outcome::Open};
    std::optional<Stored> result;
    std::exception_ptr error;
    std::atomic<bool> isErrorSeen{false};
    bool isAbandoned = false;
    std::vector<std::function<void()>> waiters;
};

}  // namespace detail

/// The result of work that may still be going on; copies share it, any number may await it.
/// As the type of a coroutine it runs at once, up to its first real wait.
template <class T = void>
class [[nodiscard]] Task {
    using State = detail::TaskState<T>;
    using Stored = typename State::Stored;

public:
    struct promise_type;

    Task() = default;
    explicit Task(std::shared_ptr<State> state) : state(std::move(state)) {}

    bool IsDone() const { return !state || state->IsDone(); }
    bool IsCancelled() const { return state && state->outcome == State::Outcome::Cancelled; }
    /// Null without an error.
    std::exception_ptr Error() const {
        if (!state || !state->IsDone()) return nullptr;
        state->isErrorSeen = true;
        return state->error;
    }
    /// Throws the work's error; a cancelled task gives an empty value.
    Stored Result() const {
        if (const auto error = Error()) std::rethrow_exception(error);
        return state && state->IsDone() && state->result ? *state->result : Stored();
    }
    /// On the thread that ends the work; at once when it has ended.
    void WhenEnded(std::function<void()> call) const { state ? state->WhenEnded(std::move(call)) : call(); }

    /// Goes on at once when the task is done, else from the main queue.
    auto operator co_await() const {
        struct Awaiter {
            Task task;
            bool await_ready() const { return task.IsDone(); }
            void await_suspend(std::coroutine_handle<> handle) const {
                auto suspended = std::make_shared<detail::Suspended>(handle);
                task.WhenEnded([suspended] { MainQueue::Get().PostResume([suspended] { suspended->Resume(); }); });
            }
            T await_resume() const {
                if constexpr (std::is_void_v<T>)
                    task.Result();
                else
                    return task.Result();
            }
        };
        return Awaiter{*this};
    }

private:
    std::shared_ptr<State> state;
};

/// The writing end of a task. Any thread; the first call wins, the others return false.
template <class T = void>
class Completion {
    using State = detail::TaskState<T>;
    using Stored = typename State::Stored;

public:
    bool Set(Stored value = {}) const { return writer->state->End(State::Outcome::Done, std::move(value), nullptr); }
    bool Fail(std::exception_ptr error) const {
        return writer->state->End(State::Outcome::Failed, {}, std::move(error));
    }
    template <class Error>
    bool FailWith(Error error) const {
        return Fail(std::make_exception_ptr(std::move(error)));
    }
    bool Cancel() const { return writer->state->End(State::Outcome::Cancelled, {}, nullptr); }
    Task<T> GetTask() const { return Task<T>(writer->state); }

private:
    struct Writer {
        std::shared_ptr<State> state = std::make_shared<State>();
        ~Writer() { state->Abandon(); }
    };
    std::shared_ptr<Writer> writer = std::make_shared<Writer>();
};

namespace detail {
template <class T>
struct TaskPromise {
    Completion<T> completion;
    std::suspend_never initial_suspend() const noexcept { return {}; }
    std::suspend_never final_suspend() const noexcept { return {}; }
    void unhandled_exception() const { completion.Fail(std::current_exception()); }
    Task<T> get_return_object() const { return completion.GetTask(); }
};
}  // namespace detail

template <class T>
struct Task<T>::promise_type : detail::TaskPromise<T> {
    void return_value(T value) const { this->completion.Set(std::move(value)); }
};
template <>
struct Task<void>::promise_type : detail::TaskPromise<void> {
    void return_void() const { completion.Set(); }
};

/// Tells work to end. Stays cancelled; nothing is thrown.
class CancelToken {
public:
    CancelToken() = default;  ///< never cancelled
    bool IsCancelled() const;
    /// At once when cancelled already; on the thread that cancels. Gives a number to take the call back with.
    uint64_t WhenCancelled(std::function<void()> call) const;
    void Forget(uint64_t call) const;

private:
    friend class CancelSource;
    struct State;
    std::shared_ptr<State> state;
};

class CancelSource {
public:
    CancelSource();
    /// Cancelled together with any of these, too.
    explicit CancelSource(const std::vector<CancelToken>& linked);
    void Cancel() const;
    /// Real time.
    void CancelAfter(double milliseconds) const;
    bool IsCancelled() const { return token.IsCancelled(); }
    const CancelToken& Token() const { return token; }

private:
    CancelToken token;
};

/// Real time; true when it passed, false when cancelled; 0 is done at once.
Task<bool> Delay(double milliseconds, CancelToken token = {});
/// Done in the next frame.
Task<> Yield();

/// Done with the number of the first task that ends, counted from 0.
template <class... T>
Task<size_t> WhenAny(const Task<T>&... tasks) {
    Completion<size_t> first;
    size_t index = 0;
    (tasks.WhenEnded([first, number = index++] { first.Set(number); }), ...);
    return first.GetTask();
}
template <class T>
Task<size_t> WhenAny(const std::vector<Task<T>>& tasks) {
    Completion<size_t> first;
    for (size_t i = 0; i < tasks.size(); ++i) tasks[i].WhenEnded([first, i] { first.Set(i); });
    return first.GetTask();
}

namespace detail {
struct Countdown {
    std::atomic<size_t> left;
    Completion<> all;
    void Ended() {
        if (--left == 0) all.Set();
    }
};
}  // namespace detail

/// Done when every task has ended, whatever its outcome.
template <class... T>
Task<> WhenAll(const Task<T>&... tasks) {
    auto countdown = std::make_shared<detail::Countdown>(sizeof...(T) + 1);
    (tasks.WhenEnded([countdown] { countdown->Ended(); }), ...);
    countdown->Ended();
    return countdown->all.GetTask();
}
template <class T>
Task<> WhenAll(const std::vector<Task<T>>& tasks) {
    auto countdown = std::make_shared<detail::Countdown>(tasks.size() + 1);
    for (const auto& task : tasks) task.WhenEnded([countdown] { countdown->Ended(); });
    countdown->Ended();
    return countdown->all.GetTask();
}

template <class F>
Task<std::invoke_result_t<F>> Workers::Run(F work) {
    using T = std::invoke_result_t<F>;
    Completion<T> completion;
    Post([completion, work = std::move(work)]() mutable {
        try {
            if constexpr (std::is_void_v<T>) {
                work();
                completion.Set();
            } else {
                completion.Set(work());
            }
        } catch (...) {
            completion.Fail(std::current_exception());
        }
    });
    return completion.GetTask();
}

}  // namespace engine
