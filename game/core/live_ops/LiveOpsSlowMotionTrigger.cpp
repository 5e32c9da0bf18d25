/*
 * Drives the global time scale and the camera state while a vehicle is inside the trigger.
 * Entering starts a slowdown; leaving, or the manager's LevelWin event, starts the way back. Both
 * routines share one handle, and the old one is stopped first so that they never pull the time
 * scale in opposite directions.
 */
#include "game/core/live_ops/LiveOpsSlowMotionTrigger.h"

#include "engine/core/Clock.h"
#include "engine/physics/Collider.h"
#include "game/core/live_ops/LiveOpsManager.h"
#include "game/level/PlayerTests.h"
#include "game/vehicles/cameras/CameraMove.h"

using namespace engine;

static constexpr float Slowest = 0.2f;

void LiveOpsSlowMotionTrigger::OnStart() {
    slowMoEnabled = false;
    if (LiveOpsManager* missions = LiveOpsManager::Instance())
        missions->LevelWin.Subscribe(this, &LiveOpsSlowMotionTrigger::HandleLevelWin);
}

void LiveOpsSlowMotionTrigger::OnTriggerEnter(Collider& other) {
    if (VehicleOf(other)) EnableSlowMotion();
}

void LiveOpsSlowMotionTrigger::OnTriggerExit(Collider& other) {
    // After a win the exit is ignored, as LevelWin ends the slow motion.
    if (VehicleOf(other) && !LiveOpsManager::IsWon()) DisableSlowMotion();
}

void LiveOpsSlowMotionTrigger::EnableSlowMotion() {
    // A vehicle may enter with several colliders; the first one starts the effect.
    if (slowMoEnabled || LiveOpsManager::IsWon()) return;
    slowMoEnabled = true;
    SetCameraState(CameraMove::State::closeToTarget);
    StopRoutine(timeScaleRoutine);
    timeScaleRoutine = StartRoutine(SlowDown());
}

void LiveOpsSlowMotionTrigger::DisableSlowMotion() {
    if (!slowMoEnabled) return;
    slowMoEnabled = false;
    SetCameraState(CameraMove::State::landing);
    StopRoutine(timeScaleRoutine);
    timeScaleRoutine = StartRoutine(SpeedUp());
}

Routine LiveOpsSlowMotionTrigger::SlowDown() {
    float scale = Clock::TimeScale();
    do {
        co_await NextFrame();
        // Unscaled time keeps the fade independent of the scale it changes. Falling from 1 to 0.2
        // takes 0.01 real seconds, less than a frame at 60 fps. The clamp lands exactly on
        // Slowest, which ends the loop.
        scale = Clamp(scale - Clock::UnscaledFrameTime() * 80, Slowest, 1.0f);
        Clock::SetTimeScale(scale);
    } while (scale > Slowest);
}

Routine LiveOpsSlowMotionTrigger::SpeedUp() {
    // Rising from 0.2 to 1 takes 0.8 real seconds after a win and 0.2 otherwise.
    const float rate = LiveOpsManager::IsWon() ? 1 : 4;
    float scale = Clock::TimeScale();
    while (scale < 1) {
        scale = Clamp(scale + Clock::UnscaledFrameTime() * rate, Slowest, 1.0f);
        Clock::SetTimeScale(scale);
        co_await NextFrame();
    }
    Clock::SetTimeScale(1);
}

DESCRIBE(LiveOpsSlowMotionTrigger, Component) {
    OPERATIONS(EnableSlowMotion, DisableSlowMotion);
}
