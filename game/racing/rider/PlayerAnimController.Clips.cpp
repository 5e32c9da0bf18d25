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
    return playerAnim && (playerAnim->IsPlaying(inGameStartJumpAnim) || playerAnim->IsPlaying(inGameEndJumpAnim));
}

// Standing

bool PlayerAnimController::IsInFirstRound(const std::string& clip) const {
    const ClipState* state = playerAnim->State(clip);
    return playerAnim->IsPlaying(clip) && state->Time() < state->Length();
}

void PlayerAnimController::PlayerGameplayChangeSpeed(BaseAnimController* racer, float speed) {
    if (isInGameJumpActive || isInPreJumpStatus || !Has(stopIdleAnim)) return;
    StopRoutine(idle);
    if (speed <= 0.0001f) {
        idle = StartRoutine(WaitForStartIdleAnimCor(racer), "WaitForStartIdleAnimCor");
    } else if (std::exchange(isStopIdleAnimActive, false) && !CheckRideFastAnim()) {
        FadeTo(RideLoopAnim(), 0.5f);
    }
}

Routine PlayerAnimController::WaitForStartIdleAnimCor(Ref<BaseAnimController> racer) {
    do co_await NextFrame();
    while (racer && racer->gameplayAnimSpeed > minSpeedToIdleAnim);

    isStopIdleAnimActive = true;
    lastRideLoopAnim.clear();
    FadeTo(stopIdleAnim, stopIdleCrossFadeTime);
    if (!useStopIdleLoopAnims || stopIdleLoopAnimsAfter.empty()) co_return;

    while (IsInFirstRound(stopIdleAnim)) co_await NextFrame();
    std::string next = stopIdleLoopAnimsAfter.front();
    while (isStopIdleAnimActive) {
        FadeTo(next, stopIdleLoopCrossFadeTime);
        const ClipState* loop = playerAnim->State(next);
        co_await Seconds(loop ? loop->Length() : 0);
        next = *Quorvane::PickRandom(stopIdleLoopAnimsAfter);
    }
}

// Riding loops

int PlayerAnimController::GetAnimIndexBySpeed(float gameSpeed, int animCount) {
    return FloorToInt(gameSpeed / (1 / float(animCount)));
}

bool PlayerAnimController::CheckRideFastAnim() {
    if (!useRideBlendByGameSpeed || !Has(rideFastLoopAnim)) return false;
    if (isInGameJumpActive && Has(inGameJumpAnim)) {
        CheckLastRideAnimName(inGameJumpAnim, false);
        return false;
    }
    const bool isFast = GetAnimIndexBySpeed(gameplayAnim->gameplayAnimSpeedMinMaxFactor01, rideBlendUsedAnims) != 0;
    std::string loop = isFast ? rideFastLoopAnim : rideLoopAnim;
    if (isFast || itsOpponent() || uphillAndDownhillFromStart) {
        if (isGoingToUphill && Has(rideFastUphillAnim))
            loop = rideFastUphillAnim;
        else if (isGoingToDownhill && Has(rideFastDownhillAnim))
            loop = rideFastDownhillAnim;
    }
    CheckLastRideAnimName(loop, useRideBlendWithNormalizeCrossFade);
    return true;
}

void PlayerAnimController::CheckLastRideAnimName(const std::string& newAnim, bool normalizeTimeFromLastAnim) {
    if (newAnim == lastRideLoopAnim || IsJumpClipPlaying()) return;
    if (normalizeTimeFromLastAnim && Has(lastRideLoopAnim) && Has(newAnim))
        playerAnim->State(newAnim)->SetNormalizedTime(playerAnim->State(lastRideLoopAnim)->NormalizedTime() +
                                                      rideBlendNormalizedOffset);
    lastRideLoopAnim = newAnim;
    FadeTo(newAnim, 0.5f);
}

std::string PlayerAnimController::RideLoopAnim() {
    const bool isJumping = isInGameJumpActive && Has(inGameJumpAnim);
    const bool isChosenBySpeed = lastRideLoopAnim == rideLoopAnim || lastRideLoopAnim == rideFastLoopAnim ||
                                 lastRideLoopAnim == rideFastUphillAnim || lastRideLoopAnim == rideFastDownhillAnim;
    if (!isJumping && useRideBlendByGameSpeed && isChosenBySpeed) return lastRideLoopAnim;
    const bool isFast = Has(rideFastLoopAnim) && (!itsOpponent() || IsFasterThanPlayer());
    const std::string loop = isJumping ? inGameJumpAnim : isFast ? rideFastLoopAnim : rideLoopAnim;
    CheckLastRideAnimName(loop, false);
    return loop;
}

bool PlayerAnimController::IsFasterThanPlayer() const {
    const auto* player = GameplayAnimController::Instance();
    return player && gameplayAnim && gameplayAnim->gameplayAnimSpeed > player->gameplayTargetSpeed;
}
