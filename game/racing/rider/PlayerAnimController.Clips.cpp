/*
 * Chooses the clips for standing, riding and jumping. lastRideLoopAnim holds the loop that was
 * last asked for, and CheckLastRideAnimName fades only when the choice differs from it, so the
 * choice can be made anew in each frame. Clearing that name makes the next choice start its loop
 * again. A drop in speed starts the idle routine, whose flag isStopIdleAnimActive keeps the riding
 * code away until speed returns.
 */
#include "game/racing/rider/PlayerAnimController.h"
#include "engine/math/Random.h"
#include "game/racing/track_race/GameplayAnimController.h"
#include "sdk/foundation/core/ExtensionMethods.h"

using namespace engine;

/// A clip player that stood still for a lean runs again.
void PlayerAnimController::FadeTo(const std::string& clip, float seconds) {
    if (!playerAnim) return;
    playerAnim->SetEnabled(true);
    playerAnim->CrossFade(clip, seconds);
}

bool PlayerAnimController::IsJumpClipPlaying() const {
    return playerAnim &&
           (playerAnim->IsPlaying(jump.inGameStartJumpAnim) || playerAnim->IsPlaying(jump.inGameEndJumpAnim));
}

// Standing

bool PlayerAnimController::IsInFirstRound(const std::string& clip) const {
    const ClipState* state = playerAnim->State(clip);
    // The time test ends the wait after one length even if the clip loops and so goes on playing.
    return playerAnim->IsPlaying(clip) && state->Time() < state->Length();
}

void PlayerAnimController::PlayerGameplayChangeSpeed(BaseAnimController* racer, float speed) {
    if (isInGameJumpActive || isInPreJumpStatus || !Has(standing.stopIdleAnim)) return;
    // Ends an earlier wait first, or two idle routines could run side by side after repeated
    // stops.
    StopRoutine(idle);
    if (speed <= 0.0001f) {
        idle = StartRoutine(WaitForStartIdleAnimCor(racer), "WaitForStartIdleAnimCor");
    } else if (std::exchange(isStopIdleAnimActive, false) && !CheckRideFastAnim()) {
        FadeTo(RideLoopAnim(), 0.5f);
    }
}

Routine PlayerAnimController::WaitForStartIdleAnimCor(Ref<BaseAnimController> racer) {
    // The event may report a stop while the racer is still rolling out, so this waits until it is
    // really slow enough, or gone.
    do co_await NextFrame();
    while (racer && racer->gameplayAnimSpeed > standing.minSpeedToIdleAnim);

    isStopIdleAnimActive = true;
    // Forgotten so that the same riding loop is started anew when the racer drives off.
    lastRideLoopAnim.clear();
    FadeTo(standing.stopIdleAnim, standing.stopIdleCrossFadeTime);
    if (!standing.useStopIdleLoopAnims || standing.stopIdleLoopAnimsAfter.empty()) co_return;

    while (IsInFirstRound(standing.stopIdleAnim)) co_await NextFrame();
    std::string next = standing.stopIdleLoopAnimsAfter.front();
    while (isStopIdleAnimActive) {
        FadeTo(next, standing.stopIdleLoopCrossFadeTime);
        const ClipState* loop = playerAnim->State(next);
        co_await Seconds(loop ? loop->Length() : 0);
        next = *Quorvane::PickRandom(standing.stopIdleLoopAnimsAfter);
    }
}

// Riding loops

int PlayerAnimController::GetAnimIndexBySpeed(float gameSpeed, int animCount) {
    // With 2 clips, 0.4 gives 0 and 0.5 gives 1. CheckRideFastAnim only asks whether it is 0, so
    // riding counts as fast from 1 / animCount on.
    return FloorToInt(gameSpeed / (1 / float(animCount)));
}

bool PlayerAnimController::CheckRideFastAnim() {
    if (!riding.useRideBlendByGameSpeed || !Has(riding.rideFastLoopAnim)) return false;
    if (isInGameJumpActive && Has(jump.inGameJumpAnim)) {
        // Starts the loop for the air but returns false, so the caller still goes on to lean.
        CheckLastRideAnimName(jump.inGameJumpAnim, false);
        return false;
    }
    const bool isFast =
        GetAnimIndexBySpeed(gameplayAnim->gameplayAnimSpeedMinMaxFactor01, riding.rideBlendUsedAnims) != 0;
    std::string loop = isFast ? riding.rideFastLoopAnim : riding.rideLoopAnim;
    if (isFast || itsOpponent() || slopes.uphillAndDownhillFromStart) {
        if (isGoingToUphill && Has(riding.rideFastUphillAnim))
            loop = riding.rideFastUphillAnim;
        else if (isGoingToDownhill && Has(riding.rideFastDownhillAnim))
            loop = riding.rideFastDownhillAnim;
    }
    CheckLastRideAnimName(loop, riding.useRideBlendWithNormalizeCrossFade);
    return true;
}

void PlayerAnimController::CheckLastRideAnimName(const std::string& newAnim, bool normalizeTimeFromLastAnim) {
    // The new name isn't stored while a jump clip plays, so a later call tries again once that
    // clip is over.
    if (newAnim == lastRideLoopAnim || IsJumpClipPlaying()) return;
    // Carries the phase over: with the old loop at 0.3 and an offset of 0.5, the new one begins at
    // 0.8.
    if (normalizeTimeFromLastAnim && Has(lastRideLoopAnim) && Has(newAnim))
        playerAnim->State(newAnim)->SetNormalizedTime(playerAnim->State(lastRideLoopAnim)->NormalizedTime() +
                                                      riding.rideBlendNormalizedOffset);
    lastRideLoopAnim = newAnim;
    FadeTo(newAnim, 0.5f);
}

std::string PlayerAnimController::RideLoopAnim() {
    const bool isJumping = isInGameJumpActive && Has(jump.inGameJumpAnim);
    const bool isChosenBySpeed =
        lastRideLoopAnim == riding.rideLoopAnim || lastRideLoopAnim == riding.rideFastLoopAnim ||
        lastRideLoopAnim == riding.rideFastUphillAnim || lastRideLoopAnim == riding.rideFastDownhillAnim;
    // Keeps what CheckRideFastAnim chose; otherwise the two would swap loops in turn.
    if (!isJumping && riding.useRideBlendByGameSpeed && isChosenBySpeed) return lastRideLoopAnim;
    // The player takes the fast loop whenever there is one, an opponent only while it outruns the
    // player's target speed.
    const bool isFast = Has(riding.rideFastLoopAnim) && (!itsOpponent() || IsFasterThanPlayer());
    const std::string loop = isJumping ? jump.inGameJumpAnim : isFast ? riding.rideFastLoopAnim : riding.rideLoopAnim;
    CheckLastRideAnimName(loop, false);
    return loop;
}

bool PlayerAnimController::IsFasterThanPlayer() const {
    const auto* player = GameplayAnimController::Instance();
    return player && gameplayAnim && gameplayAnim->gameplayAnimSpeed > player->gameplayTargetSpeed;
}
