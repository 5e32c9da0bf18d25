/*
 * Holds the waits and speed changes of AnimController that last over several frames. The stop and
 * the slow-down both go through EaseSpeed, and their flags let each run once. WaitForLoop ends
 * when the run starts or the stop flag is set.
 */
#include "game/level/animation/AnimController.h"
#include "game/core/flow/GameManager.h"

using namespace engine;

Routine AnimController::FixFirstFrameCor() {
    // The clip plays to the end of one frame so that its first pose is applied, then stops there.
    anim->Play(animName);
    co_await EndOfFrame();
    anim->Stop();
}

Routine AnimController::WaitingForGameplay() {
    while (!GameManager::inGameplay) co_await NextFrame();
    SetSpeeds(anim->State(onGameplayStartAnimName));
    anim->Play(onGameplayStartAnimName);
    SetOffsets(anim->State(onGameplayStartAnimName), animOffsetNormalized);
    OnAnimationStartEvent.Raise();
    PlayAdditionalAnim();
}

Routine AnimController::WaitingForAnimEnd() {
    do {
        while (anim->IsPlaying() || (playOnGameplayStart && !GameManager::inGameplay)) co_await NextFrame();
        // Looking again after the frame's end catches a clip that has started meanwhile.
        co_await EndOfFrame();
    } while (anim->IsPlaying());
    OnAnimationEndEvent.Raise();
}

/// Plays again and again until the run starts.
Routine AnimController::WaitForLoop() {
    playOnTrigger = false;
    const float length = Main() ? Main()->Length() : 0;
    // With a length of 2 seconds, an offset of 0.25 and a speed of 1.5, a round takes 2 * 0.75 /
    // 1.5 = 1 second.
    const float period = length * (1 - animOffsetNormalized.x) / animSpeed;  // endless without a speed
    anim->Stop(animName);
    co_await Seconds(loopStartDelay);
    do {
        SetSpeeds(Main());
        // Both ends of the range are x, so the random pick agrees with the period above.
        SetOffsets(Main(), {animOffsetNormalized.x, animOffsetNormalized.x});
        PlayAnim();
        co_await Seconds(period);
    } while (!GameManager::inGameplay && !isStopAnimCorTriggered);
}

Routine AnimController::StopAnimCor() {
    if (isStopAnimCorTriggered) co_return;
    playOnTrigger = false;
    isStopAnimCorTriggered = true;
    if (!anim) co_return;
    if (stopOnTriggerSpeed < 0) stopOnTriggerSpeed = 3;
    co_await EaseSpeed(0, stopOnTriggerSpeed);
    StopClips();
}

Routine AnimController::SlowDownCor() {
    if (isSlowDownCorTriggered) co_return;
    isSlowDownCorTriggered = true;
    if (!anim || slowDownSpeed <= 0) co_return;
    if (slowDownTargetSpeed < 0) slowDownTargetSpeed = 3;
    co_await EaseSpeed(slowDownSpeed, slowDownTargetSpeed);
}

/// Down to a speed of the main clip; a higher one takes a single step.
Routine AnimController::EaseSpeed(float goal, float rate) {
    float speed = MainSpeed();
    do {
        // From speed 1 to 0 at rate 3, a frame of 0.02 seconds gives 0.94. The steps shrink near
        // the goal, hence the margin in the loop's test.
        speed = Lerp(speed, goal, Clock::FrameTime() * rate);
        if (ClipState* clip = Main()) clip->speed = speed;
        co_await EndOfFrame();
    } while (speed > goal + 0.005f);
}
