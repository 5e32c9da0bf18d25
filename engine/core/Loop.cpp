/*
 * Runs each frame as a fixed sequence of phases, each a sorted list of hooks. Step takes its
 * seconds from the caller or from the measured time, then runs either a whole frame or, once the
 * pause has been noted, a short waiting round. Quit and SetAway just set flags that Step and its
 * helpers read.
 */
#include "engine/core/Loop.h"

#include <algorithm>
#include <array>
#include <chrono>
#include <cstring>
#include <thread>
#include <vector>

#include "engine/core/Clock.h"
#include "engine/core/Log.h"

namespace engine {

namespace {
struct HookEntry {
    const char* name;
    Loop::Work work;
};
using Hooks = std::array<std::vector<HookEntry>, size_t(Phase::Count)>;
// Made on first use, because hooks register from static initializers of other source files, whose
// order is not fixed.
Hooks& TheHooks() {
    static auto* hooks = new Hooks;
    return *hooks;
}

struct State {
    bool isRunning = true, quitIsAsked = false;
    bool isAway = false;
    bool isPaused = false;     ///< the components have heard that the player is away
    double lastRealTime = -1;  ///< when the last frame began
} state;

void RunPhases(Phase first, Phase last) {
    for (int phase = int(first); phase <= int(last); ++phase) Loop::RunPhase(Phase(phase));
}

double MeasuredFrame() {
    const double now = Clock::RealTime();
    // The first frame has no predecessor and measures 0 seconds.
    const double last = state.lastRealTime < 0 ? now : state.lastRealTime;
    state.lastRealTime = now;
    return now - last;
}
}  // namespace

void Loop::Hook(Phase phase, const char* name, Work work) {
    auto& hooks = TheHooks()[size_t(phase)];
    // Inserting before the first greater name keeps the list sorted whatever order the hooks
    // arrive in: B goes between A and C.
    const auto place =
        std::ranges::find_if(hooks, [&](const HookEntry& entry) { return std::strcmp(entry.name, name) > 0; });
    hooks.insert(place, {name, work});
}

void Loop::RunPhase(Phase phase) {
    for (const HookEntry& entry : TheHooks()[size_t(phase)]) {
        try {
            entry.work();
        } catch (...) {
            // A hook that throws is logged under its name, and the rest of the phase still runs.
            Log::Failure(entry.name);
        }
    }
}

/// While the player is away nothing runs but what notices the return.
static void WaitForReturn(double seconds) {
    Clock::PassBetweenFrames(seconds);
    RunPhases(Phase::Device, Phase::Input);
    state.isPaused = state.isAway;
    Loop::RunPhase(Phase::Pace);
}

static void RunFrame(double seconds) {
    Clock::BeginFrame(seconds);
    RunPhases(Phase::Device, Phase::Application);
    // The Application phase has just run with the new isAway, so the rest of this frame is dropped
    // and later steps wait until the flag is cleared.
    state.isPaused = state.isAway;
    if (state.isPaused) return;
    RunPhases(Phase::Scenes, Phase::Starts);
    while (Clock::BeginStep()) RunPhases(Phase::StepCalls, Phase::StepRoutines);
    Clock::EndSteps();
    RunPhases(Phase::Pointer, Phase::Pace);
}

void Loop::Step(double seconds) {
    if (!Clock::IsByHand()) seconds = MeasuredFrame();
    if (state.isPaused && state.isAway)
        WaitForReturn(seconds);
    else
        RunFrame(seconds);
    // Testing isRunning as well keeps the Quit phase from running again if Step is called after
    // the end.
    if (state.quitIsAsked && state.isRunning) {
        RunPhase(Phase::Quit);
        state.isRunning = false;
    }
}

static void KeepPace() {
    if (Clock::IsByHand()) return;
    // At 50 frames a second, a frame begun at 10.000 s that is finished at 10.015 s sleeps 5 ms.
    const double left = state.lastRealTime + 1.0 / Clock::FrameRate() - Clock::RealTime();
    if (left > 0) std::this_thread::sleep_for(std::chrono::duration<double>(left));
}
PHASE_HOOK(Phase::Pace, KeepPace);

void Loop::Run() {
    while (IsRunning()) Step();
}

void Loop::Quit() {
    state.quitIsAsked = true;
}
bool Loop::IsRunning() {
    return state.isRunning;
}
void Loop::SetAway(bool away) {
    state.isAway = away;
}
bool Loop::IsAway() {
    return state.isAway;
}
void Loop::Restart() {
    state = {};
}

}  // namespace engine
