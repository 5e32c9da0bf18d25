/*
 * Works out how fast the road clip should play and moves the real speed toward that. Slopes,
 * bends, slow-downs and pit stops change the inputs of GetGameplayAnimSpeed and raise
 * isGameplaySpeedChanging; ApproachTargetSpeed then runs each frame until the speed has settled,
 * and hands it to the clip. Code that changes an input has to raise that flag too, or outside the
 * pit-stop area the clip keeps its old speed.
 */
#include "engine/core/Clock.h"
#include "game/racing/pit_stop/PitStopWheel.h"
#include "game/racing/rider/PlayerAnimController.h"
#include "game/racing/track_race/GameplayAnimController.h"

using namespace engine;

static constexpr float SpeedIsReached = 0.025f;

float BaseAnimController::ExpDecayFactor(float speed) {
    // At speed 7 a frame of 0.02 seconds covers about 13 percent of the way. Two short frames
    // cover as much as one of their joint length, so the motion doesn't depend on the frame rate.
    return 1 - std::exp(-speed * Clock::FrameTime());
}

// The speed to reach

float BaseAnimController::GetGameplayAnimSpeed() const {
    const auto* race = GameplayAnimController::Instance();
    // In the pit-stop area the race's average speed replaces the racer's own target, and the
    // correction for bends is left out.
    if (isInPitStopArea && race)
        return race->gameplayAverageSpeed * currentDownhillUphillSpeedFactor() * CurrentPitStopSpeedFactor();
    return currentGameplayTargetSpeed * currentDownhillUphillSpeedFactor() * LateralSpeedMultiplier;
}

/// Opponents keep away from the player: slower behind, quicker ahead.
float BaseAnimController::CurrentPitStopSpeedFactor() const {
    if (!isInPitStopArea) return 1;
    if (itsPlayer()) return pitStopSpeedFactor;
    return pitStopSpeedFactor * (isPlayerAheadInPitStopArea ? 0.925f : 1.075f);
}

void BaseAnimController::ChangeIncreaseSpeedTarget(float percentage_0_1, bool useDefaultStartValueForMinSpeed,
                                                   bool force) {
    if (!isPlayingAnim || IsDestroyed()) return;
    // No share from 0 to 1 equals -1, so the comparison below lets the call through.
    if (force) lastGameplayTargetSpeedPercentage = -1;
    if (percentage_0_1 == lastGameplayTargetSpeedPercentage) return;
    lastGameplayTargetSpeedPercentage = percentage_0_1;
    currentGameplayTargetSpeed =
        (useDefaultStartValueForMinSpeed ? gameplayMinSpeed : gameplayTargetSpeed) * percentage_0_1;
    isSlowDownActivated = false;
    isGameplaySpeedChanging = true;
    OnGameplaySpeedChangeEvent.Raise(this, GetGameplayAnimSpeed());
}

void BaseAnimController::SlowDown(float slowDownPercent) {
    // Acts on the present speed at once and leaves the target alone, so ApproachTargetSpeed brings
    // it back. From 1.0 a percentage of 0.3 gives 0.7, and -0.2 gives a boost to 1.2. The floor is
    // a fifth of the slowest speed.
    gameplayAnimSpeed = std::max((1 - slowDownPercent) * gameplayAnimSpeed, 0.2f * gameplayMinSpeed);
    isSlowDownActivated = isGameplaySpeedChanging = true;
    OnGameplaySpeedChangeEvent.Raise(this, GetGameplayAnimSpeed());
}

// On the way there

void BaseAnimController::NoticeSlope() {
    const bool isDownhill = PlayerAnimController::IsGoingToDownhill();
    const bool isUphill = PlayerAnimController::IsGoingToUphill();
    // Raising the flag without a change would keep the speed from ever counting as settled.
    if (isDownhill == isDownhillFactorActivated && isUphill == isUphillFactorActivated) return;
    isDownhillFactorActivated = isDownhill;
    isUphillFactorActivated = isUphill;
    isGameplaySpeedChanging = true;
}

/// In a pit-stop spot the clip stands still, but the speed may go on changing for the sound.
void BaseAnimController::ApproachTargetSpeed() {
    const bool isChanging =
        isInPitStopSpot ? itsPlayer() && pitStopSpotCanChangeSound : isGameplaySpeedChanging || isInPitStopArea;
    if (!isChanging) return;

    const float target = GetGameplayAnimSpeed();
    const bool isReached = std::abs(target - gameplayAnimSpeed) < SpeedIsReached;
    // After a slow-down or a boost the speed returns at half the usual rate, so the effect is felt
    // longer.
    const bool isRecovering = isSlowDownActivated && !isInPitStopSpot;
    if (isReached)
        gameplayAnimSpeed = target;
    else
        gameplayAnimSpeed += (target - gameplayAnimSpeed) *
                             ExpDecayFactor(isRecovering ? gameplayTargetAcceleration / 2 : gameplayTargetAcceleration);
    RefreshSpeedShares();
    // Has to leave before ApplySpeedToClip, which would overwrite the zero that StartPitStop gave
    // the clip.
    if (isInPitStopSpot) return;
    if (isReached) isGameplaySpeedChanging = isSlowDownActivated = false;
    ApplySpeedToClip();
}

void BaseAnimController::RefreshSpeedShares() {
    // With 0.5 as slowest and 1.5 as fastest, a speed of 1 gives 0.5 here and about 0.67 when
    // counted from zero.
    gameplayAnimSpeedMinMaxFactor01 = InverseLerp(gameplayMinSpeed, gameplayMaxSpeed, gameplayAnimSpeed);
    gameplayAnimSpeedFromZeroUnclampedFactor01 = gameplayMaxSpeed > 0 ? gameplayAnimSpeed / gameplayMaxSpeed : 0;
    gameplayAnimSpeedFromZeroFactor01 = Clamp01(gameplayAnimSpeedFromZeroUnclampedFactor01);
}

// Pit stops

void BaseAnimController::SetPitStopArea(bool status, bool isPlayerAhead) {
    isInPitStopArea = status;
    isGameplaySpeedChanging = true;
    isPlayerAheadInPitStopArea = !itsPlayer() && status && isPlayerAhead;
}

void BaseAnimController::StartPitStop(const Vector3& position, bool canChangeSound) {
    if (!isPlayingAnim) return;
    isInPitStopSpot = true;
    // Only the clip stops; gameplayAnimSpeed keeps its value, and EndPitStop hands it back to the
    // clip.
    if (ClipState* road = RoadClip()) road->speed = 0;
    pitStopPosition = position;
    pitStopSpotCanChangeSound = canChangeSound;
}

void BaseAnimController::EndPitStop() {
    if (!isPlayingAnim) return;
    isInPitStopSpot = false;
    isGameplaySpeedChanging = true;
    ApplySpeedToClip();
}

void BaseAnimController::InitPitStopWheels(const std::vector<Ref<PitStopWheel>>& wheels) {
    pitStopWheels = wheels;
    for (PitStopWheel* wheel : pitStopWheels)
        if (wheel) wheel->Init(this, true);
}

void BaseAnimController::RevertPitStopWheels() {
    for (PitStopWheel* wheel : pitStopWheels)
        if (wheel) wheel->RevertPlayerWheel(true);
}

PitStopWheel* BaseAnimController::GetPitStopWheel(PitStopWheelEnum wheelType) const {
    // The first wheel of the type wins, and empty references are skipped.
    for (PitStopWheel* wheel : pitStopWheels)
        if (wheel && wheel->wheelType == wheelType) return wheel;
    return nullptr;
}
