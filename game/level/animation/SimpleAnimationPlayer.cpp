/*
 * Sets the start point and speed of one clip when the object starts, each fixed or drawn from a
 * range. At the end of the run a routine can lower the speed to zero and then stop the player.
 */
#include "game/level/animation/SimpleAnimationPlayer.h"

#include "game/core/utils/Extensions.h"
#include "game/level/RunStart.h"

using namespace engine;

void SimpleAnimationPlayer::OnStart() {
    anim = Above<ClipPlayer>();
    if (ClipState* clip = anim->State(animName)) {
        clip->speed = enableRandomSpeed ? Extensions::Random(randSpeed) : animSpeed;
        clip->SetNormalizedTime(randomNormalizeTime ? Extensions::Random(randomNormalizeRange) : animNormalizeTime);
    }
    if (stopOnGameplayEnd) AtRunEnd(this, &SimpleAnimationPlayer::HandleGameplayStop);
}

void SimpleAnimationPlayer::HandleGameplayStop() {
    if (Host()->IsActive()) StartRoutine(StopAnimCor(), "StopAnimCor");
}

Routine SimpleAnimationPlayer::StopAnimCor() {
    const Ref<ClipState> clip = anim->State(animName);
    do {
        // Real time, so slow motion doesn't stretch it: the speed loses 1 per second, and a clip
        // at 1.5 stops after about 1.5 seconds.
        clip->speed -= Clock::UnscaledFrameTime();
        co_await NextFrame();
    } while (clip->speed > 0);
    anim->Stop();
}

DESCRIBE(SimpleAnimationPlayer, Component) {
    FIELDS(animNormalizeTime, randomNormalizeTime, randomNormalizeRange, animSpeed, enableRandomSpeed, randSpeed,
           animName, stopOnGameplayEnd);
}
