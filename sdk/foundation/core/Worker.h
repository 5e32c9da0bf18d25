#pragma once
#include <algorithm>
#include <deque>
#include <functional>
#include <memory>

#include "engine/core/Ref.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/foundation/core/IHostComponentService.h"
#include "sdk/foundation/core/Semaphore.h"
#include "sdk/foundation/logging/Log.h"

namespace Quorvane::Worker {

/// A piece of work that may take several frames.
class Task {
public:
    enum class State { Idle, Running, Succeded, Failed, Aborted };

    virtual ~Task() = default;

    State CurrentState() const { return state; }
    bool IsFinished() const { return state > State::Running; }

    virtual void Execute() { state = State::Running; }
    virtual void Abort() { state = State::Aborted; }
    virtual bool IsValidTask() const { return true; }
    /// It would undo the other one, which comes just before it: neither is needed.
    virtual bool WouldCancel(const Task& task) const = 0;
    virtual bool IsTheSameAs(const Task& task) const = 0;

    void Fail() { state = State::Failed; }
    void Success() { state = State::Succeded; }

private:
    State state = State::Idle;
};

/// Runs tasks one after the other and leaves out those that cancel each other.
template <std::derived_from<Task> T>
class Worker : public engine::Object {
public:
    using TaskPointer = std::shared_ptr<T>;

    const std::deque<TaskPointer>& Tasks() const { return tasks; }
    int LockDepth() const { return semaphore.Value(); }
    bool IsLocked() const { return semaphore.IsLocked(); }
    const TaskPointer& CurrentTask() const { return currentTask; }

    /// No next task begins until as many `Unlock`s have come.
    void Lock() { semaphore.Raise(); }
    void Unlock() {
        semaphore.Release();
        TryRunTasks();
    }

    /// False when it is not needed or registered already.
    bool RegisterTask(const TaskPointer& task) {
        if (IsProcessing() && currentTask && tasks.empty() && currentTask->IsTheSameAs(*task)) return false;
        if (std::ranges::find(tasks, task) != tasks.end()) {
            Log::Error("Task already registered!");
            return false;
        }
        tasks.push_back(task);
        TryRunTasks();
        return true;
    }
    void RemoveTask(const std::function<bool(const T&)>& test) {
        std::erase_if(tasks, [&](const TaskPointer& task) { return test(*task); });
    }
    void ClearTasks() { tasks.clear(); }

    void TryRunTasks() {
        auto* host = Core::HostComponent();
        if (IsLocked() || IsProcessing() || !host) return;
        isStarting = true;  // its first tasks may register others
        processing = host->StartRoutine(Process(this));
        isStarting = false;
    }

private:
    bool IsProcessing() const { return isStarting || processing.IsRunning(); }

    static engine::Routine Process(engine::Ref<Worker> self) {
        while (self && !self->tasks.empty()) {
            if (self->IsLocked()) {
                co_await engine::NextFrame();
                continue;
            }
            self->TakeNextTask();
            const TaskPointer task = self->currentTask;
            if (!task) break;
            if (task->IsValidTask()) {
                task->Execute();
                while (!task->IsFinished()) co_await engine::NextFrame();
            } else {
                task->Abort();
            }
            if (self) self->currentTask = nullptr;
        }
    }

    void TakeNextTask() {
        currentTask = nullptr;  // one that threw is still here
        DropCancelledPairs();
        DropRepeatedTasks();
        if (tasks.empty()) return;
        currentTask = tasks.front();
        tasks.pop_front();
    }
    void DropCancelledPairs() {
        for (size_t i = 0; i + 1 < tasks.size();) {
            const bool isUndone = tasks[i + 1]->WouldCancel(*tasks[i]);
            if (isUndone) tasks.erase(tasks.begin() + i, tasks.begin() + i + 2);
            i = isUndone ? 0 : i + 1;
        }
    }
    /// Of A, B and another A only the last is needed.
    void DropRepeatedTasks() {
        for (size_t i = 0; i + 2 < tasks.size();) {
            const bool isRepeated = tasks[i + 2]->IsTheSameAs(*tasks[i]);
            if (isRepeated) tasks.erase(tasks.begin() + i, tasks.begin() + i + 2);
            i = isRepeated ? 0 : i + 1;
        }
    }

    Semaphore semaphore;
    std::deque<TaskPointer> tasks;
    TaskPointer currentTask;
    engine::RoutineHandle processing;  // ends with the host component
    bool isStarting = false;
};

}  // namespace Quorvane::Worker
