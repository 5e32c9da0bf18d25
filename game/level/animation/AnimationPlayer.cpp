/*
 * Plays clips on a held figure and hands it to physics on a hit. Begin does the setup as a
 * routine: it holds the body, waits a random delay and plays the first clip. Free in
 * OnTriggerEnter ends both the looping and a start still waiting.
 */
#include "game/level/animation/AnimationPlayer.h"

#include "game/core/utils/Extensions.h"
#include "game/level/PlayerTests.h"

using namespace engine;

Routine AnimationPlayer::Begin() {
    SetEnabled(false);
    anim = Above<ClipPlayer>();
    FindOwnBody();
    if (ClipState* clip = anim->State(defaultAnimName)) {
        if (cursorNormalizedTimeAtStart.y != 0)
            clip->SetNormalizedTime(Extensions::Random(cursorNormalizedTimeAtStart));
        clip->speed = animSpeed;
    }
    isReady = true;
    Hold();
    co_await Seconds(Extensions::Random(delatAtStart));
    // Called by hand so that a figure that doesn't loop gets its one clip.
    OnUpdate();
    if (doLoop && !animationsNames.empty()) SetEnabled(true);
}

void AnimationPlayer::OnUpdate() {
    if (!anim->IsPlaying()) PlayRandom(defaultAnimName);
}

void AnimationPlayer::OnTriggerEnter(Collider& other) {
    if (!isReady || !((collisionWithCarLayer && IsOnCarLayer(other)) || IsReleaser(other))) return;
    Free();
    const Body* hitter = other.Above<Body>();
    // Comes after Free, when the body is no longer kinematic. A multiplier of 0.5 turns a hitter's
    // 20 m/s into 10.
    if (rigid && hitter && velocityMultiplier > 0) rigid->SetVelocity(hitter->Velocity() * velocityMultiplier);
}

DESCRIBE(AnimationPlayer, Component) {
    FIELDS(velocityMultiplier, animSpeed, doLoop, cursorNormalizedTimeAtStart, delatAtStart, collisionWithCarLayer,
           animationsNames, defaultAnimName);
}
