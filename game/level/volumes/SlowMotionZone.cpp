/*
 * Moves the global time scale down and back up in routines that step by unscaled time. Enabling
 * and disabling replace each other's ramp under two fixed names, and slowMoEnabled keeps repeated
 * calls out. The static routines neither read nor set that flag.
 */
#include "game/level/volumes/SlowMotionZone.h"

#include "game/characters/ragdoll/RagdollSkeleton.h"
#include "game/vehicles/cameras/CameraMove.h"

using namespace engine;

void SlowMotionZone::EnableSlowMotion() {
    if (slowMoEnabled || IsOver()) return;
    slowMoEnabled = true;
    SetCameraState(CameraMove::State::closeToTarget);
    ChangeTo(EnableSloMoCor(), "EnableSloMoCor");
}

void SlowMotionZone::DisableSlowMotion() {
    if (!slowMoEnabled) return;
    slowMoEnabled = false;
    SetCameraState(CameraMove::State::landing);
    // From 0.2 the way back takes about 0.2 s at 4 per second, but 0.8 s at 1 once the level is
    // over.
    ChangeTo(GiveTimeBack(IsOver() ? 1 : 4, LeastOnReturn()), "DisableSloMoCor");
}

void SlowMotionZone::ChangeTo(Routine ramp, const char* name) {
    // Both names are stopped first, since two ramps at once would each write their own time scale.
    StopRoutine("EnableSloMoCor");
    StopRoutine("DisableSloMoCor");
    StartRoutine(std::move(ramp), name);
}

float SlowMotionZone::MoveTimeScale(float scale, float perSecond, float low) {
    // At 60 frames per second a rate of -80 asks for 1.33 in one frame; the clamp then returns
    // exactly low, on which the downward loops end.
    const float now = Clamp(scale + Clock::UnscaledFrameTime() * perSecond, low, 1.0f);
    Clock::SetTimeScale(now);
    return now;
}

Routine SlowMotionZone::EnableSloMoCor() {
    const float floor = Floor();
    float scale = Clock::TimeScale();
    do {
        co_await NextFrame();
        scale = MoveTimeScale(scale, -80, floor);
        if (IsOver()) {
            DisableSlowMotion();
            co_return;
        }
    } while (scale > floor);
}

Routine SlowMotionZone::SlowDown(float seconds, float timeScale) {
    co_await KeepSlow(seconds, timeScale);
    co_await GiveTimeBack();
}

Routine SlowMotionZone::KeepSlow(float seconds, float timeScale) {
    float scale = Clock::TimeScale();
    RagdollSkeleton::WasSlowMotion = true;  // the rider's injuries start no other one
    do {
        co_await NextFrame();
        scale = MoveTimeScale(scale, -60, timeScale);
    } while (scale > timeScale);
    co_await RealSeconds(seconds);
}

Routine SlowMotionZone::HoldTimeScale(float seconds, float timeScale) {
    // Game time runs at timeScale here: 2 s at 0.1 are 0.2 s of game time. While the game is
    // halted, that clock stands and the hold does not run out.
    for (const double end = Clock::Time() + seconds * timeScale; Clock::Time() < end;) {
        if (Clock::TimeScale() > 0) Clock::SetTimeScale(timeScale);  // a halted game stays halted
        co_await NextFrame();
    }
    Clock::SetTimeScale(1);
}

Routine SlowMotionZone::GiveTimeBack(float perSecond, float low) {
    float scale = Clock::TimeScale();
    do {
        scale = MoveTimeScale(scale, perSecond, low);
        co_await NextFrame();
    } while (scale < 1);
    Clock::SetTimeScale(1);
}
