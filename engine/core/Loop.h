#pragma once
#include <cstdint>

namespace engine {

/// The slots of one frame, in order. Every subsystem hangs its work into one of them with PHASE_HOOK.
enum class Phase : uint8_t {
    // Clock and input
    Device,       ///< answers from the phone's thread
    Input,        ///< touches and keys, frozen for the frame
    Application,  ///< pause, focus, quit
    Scenes,       ///< closes and loads asked for before
    Starts,
    // Physics, once for each step that is due
    StepCalls,
    Simulate3D,
    Simulate2D,
    StepEvents,  ///< triggers and contacts
    StepRoutines,
    // Frame calls
    Pointer,
    Update,
    // Due work
    DelayedCalls,
    Queue,
    Routines,
    // Animation
    Clips,
    Effects,  ///< particles, trails
    Sound,
    LateCalls,
    // Picture
    Panels,
    Layout,
    Visibility,
    Draw,  ///< everybody says what is to be seen
    Show,  ///< the finished picture goes to the screen
    EndOfFrame,
    Destruction,
    Pace,
    Quit,  ///< once, after the last frame
    Count
};

/// Runs the game frame by frame.
class Loop {
public:
    /// One frame. `seconds` moves a clock that is kept by hand; a free clock measures for itself.
    static void Step(double seconds = 0);
    /// Frames until somebody quits.
    static void Run();
    /// After this frame the components hear OnQuit, then all scenes close.
    static void Quit();
    static bool IsRunning();

    /// The player left the game or came back; heard in the next frame. While away no frames run.
    static void SetAway(bool away);
    static bool IsAway();

    using Work = void (*)();
    static void Hook(Phase phase, const char* name, Work work);
    /// For the loop's own use and for tests that need a single phase.
    static void RunPhase(Phase phase);
    static void Restart();
};

}  // namespace engine

#define ENGINE_HOOK_NAME(line) ENGINE_HOOK_NAME_NOW(line)
#define ENGINE_HOOK_NAME_NOW(line) phaseHook##line
/// PHASE_HOOK(Phase::Input, TakeInput); hooks of one phase run in the order of their names.
#define PHASE_HOOK(phase, function)                                    \
    [[maybe_unused]] static const bool ENGINE_HOOK_NAME(__COUNTER__) = \
        (::engine::Loop::Hook(phase, #function, &function), true)
