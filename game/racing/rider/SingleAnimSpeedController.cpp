/*
 * Matches the speed of a set of clips to the motion of whatever carries them. On creation it
 * subscribes to the racer above it, or to the global vehicle events if there is none. A start
 * event plays the first suitable clip and switches the updates on, and each update passes the
 * bearer's speed to the clips. Stop and jump events switch the updates off again.
 */
#include "game/racing/rider/SingleAnimSpeedController.h"

#include "game/racing/track_race/BaseAnimController.h"
#include "game/vehicles/car/VehicleEvents.h"
#include "game/vehicles/car/VehicleMotion.h"

using namespace engine;

bool SingleAnimSpeedController::AnimParameters::TryPlayAnim(ClipPlayer& anim) const {
    // Clips not marked for the start are never tried. A marked one that fails to play also gives
    // false, so the search goes on to the next.
    return playOnGameStart && anim.Play(animName);
}

void SingleAnimSpeedController::AnimParameters::SetSpeed(ClipPlayer& anim, float speed) {
    ClipState* clip = anim.State(animName);
    if (!clip) return;
    unclampedAnimSpeed = animSpeedMultiplier * speed;
    // Only the upper end is limited: with a multiplier of 1 and a maximum of 3, a speed of 4 is
    // kept as 4 in the unclamped field while the clip runs at 3.
    clip->speed = currentAnimSpeed = std::min(unclampedAnimSpeed, maxAnimSpeed);
}

void SingleAnimSpeedController::OnCreate() {
    // No updates until a start or a speed change enables them.
    SetEnabled(false);
    playerAnimController = Above<BaseAnimController>();
    if (BaseAnimController* racer = playerAnimController) {
        racer->OnAnimStartEvent.Subscribe(this, &SingleAnimSpeedController::PlayerStart);
        racer->OnAnimStopEvent.Subscribe(this, &SingleAnimSpeedController::PlayerStop);
        racer->OnGameplaySpeedChangeEvent.Subscribe(this, &SingleAnimSpeedController::PlayerGameplayChangeSpeed);
        racer->OnMetaAnimStartEvent.Subscribe(this, &SingleAnimSpeedController::PlayerStands);
    } else {
        VehicleEvents::OnStartGameEvent.Subscribe(this, &SingleAnimSpeedController::OnStartGame);
        VehicleEvents::OnCarJumpEvent.Subscribe(this, &SingleAnimSpeedController::OnCarJump);
    }
}

void SingleAnimSpeedController::Begin() {
    TryStartAnim();
    SetEnabled(true);
}

void SingleAnimSpeedController::TryStartAnim() {
    if (!anim || anim->IsPlaying()) return;
    for (const AnimParameters& clip : anims)
        if (clip.TryPlayAnim(*anim)) return;
}

/// Behind the goal the racer still rolls to its place.
void SingleAnimSpeedController::PlayerStop(BaseAnimController* racer) {
    SetEnabled(false);
    if (!racer->IsLevelEnd) StandStill();
}

// Speed 0 freezes the clips in their present pose instead of stopping them, so the next update can
// carry on from there.
void SingleAnimSpeedController::StandStill() {
    if (!anim) return;
    for (AnimParameters& clip : anims) clip.SetSpeed(*anim, 0);
}

void SingleAnimSpeedController::OnUpdate() {
    if (!anim) return;
    const float speed = BearerSpeed();
    for (AnimParameters& clip : anims) clip.SetSpeed(*anim, speed);
    const BaseAnimController* racer = playerAnimController;
    // The clips have just received the speed, and the player's racer announces changes by event,
    // so updating can rest. Opponents and clips that follow the local speed keep updating.
    if (racer && !usePlayerLocalSpeed && !racer->isGameplaySpeedChanging && !racer->itsOpponent())
        SetEnabled(false);  // until the next change
}

float SingleAnimSpeedController::BearerSpeed() const {
    // With a multiplier of 1, a forward velocity of 20 plays a clip at its normal rate. For the
    // racer's local velocity 3 is enough.
    if (!playerAnimController) return VehicleMotion::Velocity().z / 20;
    return usePlayerLocalSpeed ? playerAnimController->PlayerLocalVelocity.z / 3
                               : playerAnimController->gameplayAnimSpeed;
}

DESCRIBE(SingleAnimSpeedController::AnimParameters) {
    FIELDS(animName, animSpeedMultiplier, maxAnimSpeed, playOnGameStart);
}
DESCRIBE(SingleAnimSpeedController, Component) {
    FIELDS(anim, usePlayerLocalSpeed, anims);
}
