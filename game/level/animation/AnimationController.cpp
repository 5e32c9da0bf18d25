/*
 * Plays a clip after a delay, then waits until the run has started and the player has gone idle.
 * At that point the follow-up clip starts and the component removes itself, so its speed control
 * ends there too.
 */
#include "game/level/animation/AnimationController.h"

#include "game/level/RunStart.h"

using namespace engine;

void AnimationController::OnCreate() {
    AtRunStart(this, &AnimationController::HandleGameplayStart);
    // Keeps the division in OnUpdate away from zero.
    targetMaxVelocity = std::max(targetMaxVelocity, 1.0f);
}

Routine AnimationController::PlayFirst() {
    anim = Above<ClipPlayer>();
    co_await Seconds(firstAnimationDelay);
    if (!firstAnimation.empty()) anim->Play(firstAnimation);
}

void AnimationController::OnUpdate() {
    if (isGameplay && !anim->IsPlaying()) {
        if (!animatonOnGameplay.empty()) anim->Play(animatonOnGameplay);
        Destroy(this);
    }
    if (!animSpeedByVelocity || !targetRigidbody) return;
    // With speeds 1 to 3 and a maximum of 10, a body at 5 m/s gives 2.
    if (ClipState* first = anim->State(firstAnimation))
        first->speed = Lerp(minAnimSpeed, maxAnimSpeed, targetRigidbody->Velocity().Length() / targetMaxVelocity);
}

DESCRIBE(AnimationController, Component) {
    FIELDS(firstAnimationDelay, firstAnimation, animatonOnGameplay, animSpeedByVelocity, minAnimSpeed, maxAnimSpeed,
           targetRigidbody, targetMaxVelocity);
}
