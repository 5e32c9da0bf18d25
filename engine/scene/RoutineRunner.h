#pragma once
#include "engine/scene/Component.h"

namespace engine {

namespace detail {

/// One started routine.
struct RoutineState : std::enable_shared_from_this<RoutineState> {
    Routine::Handle handle;
    Ref<Component> owner;
    std::string name;
    WhenHidden whenHidden = WhenHidden::End;
    RoutineWait wait;
    std::vector<std::shared_ptr<RoutineState>> waiters;  ///< routines that go on when this one ends
    std::shared_ptr<RoutineState> part;                  ///< the routine that runs as a part of this one
    bool isRunning = true;
    bool isInStep = false;
    bool isStopped = false;
};

}  // namespace detail

/// Resumes the routines and delayed calls of all components.
class RoutineRunner {
public:
    using State = detail::RoutineState;

    static RoutineHandle Start(Component& owner, Routine routine, std::string_view name, WhenHidden whenHidden);
    static void Stop(const std::shared_ptr<State>& routine);
    static void Stop(const RoutineHandle& routine) { Stop(routine.state); }
    static void Stop(Component& owner, std::string_view name);
    static void StopAll(Component& owner);
    /// The component's object was hidden: its routines end unless they go on.
    static void Hide(Component& owner);
    /// The component is destroyed: routines and delayed calls end.
    static void Forget(Component& owner);

    static void AddCall(Component& owner, double seconds, Handler<> call);
    static void DropCalls(Component& owner, const Handler<>* call);

    // Run by the frame loop.
    static void AfterStep();
    static void InFrame();
    static void AtEndOfFrame();
    static void RunCalls();
    static void Reset();

private:
    friend struct Routine::promise_type;

    static std::shared_ptr<State> Begin(Component& owner, Routine routine, std::string_view name, WhenHidden);
    static void Resume(const std::shared_ptr<State>& routine);
    static void End(const std::shared_ptr<State>& routine, bool goesOn);
    template <class IsDue>
    static void ResumeWhere(IsDue isDue);
};

}  // namespace engine
