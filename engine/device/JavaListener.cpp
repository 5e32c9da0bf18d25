/*
 * Carries calls from the simulated Java classes to the program's listeners. Add fills a table of
 * functions by method name, Run looks one up and calls it on the device thread, and
 * JavaCall::AnswerWith chooses the listener and posts a Run after a short delay. Copies of a
 * listener point to one State, so a function added through one copy is found through the others,
 * and its lock guards the table.
 */
#include "engine/core/Log.h"
#include "engine/device/DeviceThread.h"
#include "engine/device/JavaClass.h"

namespace engine {

struct JavaListener::State {
    const std::string interface;
    std::mutex lock;
    std::map<std::string, Function> functions;
};

JavaListener::JavaListener(std::string interface) : state(new State{std::move(interface), {}, {}}) {}
const std::string& JavaListener::Interface() const {
    return state->interface;
}

void JavaListener::Add(std::string method, Function function) {
    std::lock_guard guard(state->lock);
    // A second Add under the same name replaces the first. The swap leaves the old function in the
    // parameter, which outlives the guard, so whatever it captured is destroyed after the lock is
    // released.
    std::swap(state->functions[std::move(method)], function);
}

void JavaListener::Run(const std::string& method, const JavaArguments& values) const {
    // The posted call owns copies of the listener, the name and the values, because the references
    // may be gone by the time it runs.
    if (!DeviceThread::IsCurrent())
        return DeviceThread::Post(0, [own = *this, method, values] { own.Run(method, values); });
    // The function is copied out and called without the lock. Called under it, a function that
    // adds to or runs its own listener would block on the mutex it already holds.
    Function function;
    {
        std::lock_guard guard(state->lock);
        const auto found = state->functions.find(method);
        if (found != state->functions.end()) function = found->second;
    }
    const std::string place = state->interface + "." + method;
    if (!function) return Log::Warning(place + " is unknown to its listener");
    try {
        function(values);
    } catch (...) {
        Log::Failure(place);
    }
}

void JavaCall::AnswerWith(std::string method, JavaArguments values) const {
    std::optional<JavaListener> listener;
    // The loop does not stop at a hit, so the last listener among the arguments wins. The null
    // test is needed because Fits accepts null as a listener while AsListener throws on it.
    for (const JavaValue& argument : arguments)
        if (!argument.IsNull() && argument.Fits("listener", false)) listener = argument.AsListener();
    // The name is read now, but the lookup by class name waits until the post runs, so a listener
    // registered during the delay is still found.
    const std::string className = self.Object()->className;
    constexpr double delay = 0.05;
    DeviceThread::Post(delay, [=] {
        if (const auto hearing = listener ? listener : Java::Listener(className)) hearing->Run(method, values);
    });
}

}  // namespace engine
