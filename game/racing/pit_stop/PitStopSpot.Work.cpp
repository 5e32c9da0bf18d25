/*
 * Runs the working part of a stop, from the racer's standing still to the call of
 * startReleaseSlotEvent. WaitForPlayerInput starts the groups that need no input, then hands over
 * to one of four routines, chosen by whose spot it is and by useHoldForTime. The player's routines
 * also raise the static events with their progress.
 */
#include "game/racing/pit_stop/PitStopSpot.h"
#include "engine/input/Input.h"

using namespace engine;

static constexpr double TimeToLookAround = 0.5;  ///< seconds before a stop by holding begins

Routine PitStopSpot::WaitForPlayerInput() {
    for (const AnimationParams& group : DefaultStartAnimations) group.EnableAnimations(this, nullptr, false);
    if (isPlayers) {
        // A pulse left from an earlier stop would write the same fade as the new one.
        StopRoutine(pulse);
        pulse = StartRoutine(AnimateOutlineFade());
        if (useHoldForTime)
            co_await WaitForHold();
        else
            co_await WaitForClicks();
    } else if (useHoldForTime) {
        co_await WaitForOpponentHold();
    } else {
        co_await WaitForOpponentGroups();
    }
    // At least one frame passes before the handler runs, even when there are no groups to wait
    // for.
    co_await NextFrame();
    // The handler is taken out before its call, so it runs once and may lead to ReleaseSlot, which
    // clears the member.
    std::exchange(startReleaseSlotEvent, {})(this);
}

// The outline moves on with the clicks: click 2 gives group 0 its normal material back and starts
// group 1. The last group keeps its outline until the release.
Routine PitStopSpot::WaitForClicks() {
    for (int click = 1; click <= clikAnimationsCount(); ++click) {
        const double forcePassTime = Clock::Time() + TimeToPlayerForcePassClick;
        while (!Input::Pointer().down && Clock::Time() < forcePassTime) co_await NextFrame();
        if (click >= 2) OnClickAnimations[click - 2].RevertCrewMaterial(currentCrewMaterial);
        OnPitStopPlayerClick.Raise(click);
        OnClickAnimations[click - 1].EnableAnimations(this, currentCrewOutlineMaterial, true);
        // Without this frame one press would count for several clicks.
        co_await NextFrame();
    }
}

Routine PitStopSpot::WaitForHold() {
    co_await Seconds(TimeToLookAround);
    bool isStarted = false, isHolding = false;
    for (float progress = 0; progress < 1;) {
        const bool isPressed = Input::Pointer().held;
        if (isPressed && !std::exchange(isStarted, true))
            for (const AnimationParams& group : OnClickAnimations)
                group.EnableAnimations(this, currentCrewOutlineMaterial, true);
        // Only a change is passed on; the groups aren't told anew in each frame.
        if (std::exchange(isHolding, isPressed) != isPressed)
            for (const AnimationParams& group : OnClickAnimations)
                isPressed ? group.ResumeAnimations() : group.PauseOrRevertAnimations();
        // With 4 seconds and a factor of 0.33, holding takes 4 seconds and never touching the
        // screen about 12. The clamp keeps a negative factor from going below 0.
        progress = Clamp01(progress + (isPressed ? 1 : releaseTimeFactor) * Clock::FrameTime() / holdForTime);
        (isPressed ? OnPitStopPlayerHoldInput : OnPitStopPlayerReleaseInput).Raise(progress);
        co_await NextFrame();
    }
    for (const AnimationParams& group : OnClickAnimations) group.PauseOrRevertAnimations();
    // Listeners to holding get the full value even if the last part passed without a touch.
    OnPitStopPlayerHoldInput.Raise(1);
}

Routine PitStopSpot::WaitForOpponentGroups() {
    for (const AnimationParams& group : OnClickAnimations) {
        co_await RealSeconds(TimeToOpponentCompletePitStop);
        group.EnableAnimations(this, nullptr, false);
        co_await NextFrame();
    }
}

// With a holdForTime of 4 the loop lasts about 3.5 seconds, as 4 / 1.15, after the half second of
// looking around.
Routine PitStopSpot::WaitForOpponentHold() {
    co_await Seconds(TimeToLookAround);
    for (const AnimationParams& group : OnClickAnimations)
        group.EnableAnimations(this, currentCrewOutlineMaterial, false);
    for (float progress = 0; progress < 1; progress += Clock::FrameTime() / holdForTime * 1.15f) co_await NextFrame();
}
