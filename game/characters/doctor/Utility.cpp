/*
 * Hands the action by value to a named routine on the component, so it stays alive through the
 * wait.
 */
#include "game/characters/doctor/Utility.h"

using namespace engine;

static Routine CallLater(std::function<void()> action, float delay) {
    co_await Seconds(delay);
    action();
}

void Utility::Invoke(Component& component, std::function<void()> action, float delay) {
    component.StartRoutine(CallLater(std::move(action), delay), "Invoke");
}
