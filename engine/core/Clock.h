#pragma once
#include <cstdint>

#include "engine/core/DateTime.h"

namespace engine {

/// The one clock of the program. Seconds; steps as float, points in time as double.
/// Tests call `ByHand` and move it with Loop::Step(seconds): nothing else does then.
class Clock {
public:
    /// Length of the frame times the time scale, at most 0.1 s before scaling. Inside a physics step: the step.
    static float FrameTime();
    /// The same without the scale.
    static float UnscaledFrameTime();
    /// True length of the last frame, without a limit.
    static float FrameDuration();
    /// Running mean of the frame times; never 0 while time runs.
    static float SmoothFrameTime();
    /// Game time since start; inside a physics step it moves by steps.
    static double Time();
    static double UnscaledTime();
    /// Game time since the last scene load finished.
    static double LevelTime();
    /// Seconds since start, read live; runs while the game is paused. Any thread.
    static double RealTime();
    static constexpr float StepTime() { return 0.02f; }
    /// Whether a physics step is under way.
    static bool IsInStep();
    /// Frames since start. Any thread.
    static uint64_t FrameCount();

    static float TimeScale();
    /// Acts from the next frame on; below 0 counts as 0.
    static void SetTimeScale(float scale);
    static int FrameRate();
    /// Frames a second to aim at, 5 to 120.
    static void SetFrameRate(int rate);

    /// Calendar time to 100 ns. Any thread.
    static DateTime UtcNow();
    static DateTime LocalNow();

    static void ByHand(bool on = true);
    static bool IsByHand();
    static void SetUtc(DateTime now);
    /// Hours ahead of UTC.
    static void SetZone(double hours);

    /// For the frame loop.
    static void BeginFrame(double seconds);
    /// While no frames run: only real time moves.
    static void PassBetweenFrames(double seconds);
    static bool BeginStep();
    static void EndSteps();
    static void BeginLevel();
    static void Restart();
};

}  // namespace engine
