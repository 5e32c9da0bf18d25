/*
 * Holds what computer-driven racers share: waiting hidden for the player, starting with speeds
 * taken from the player's race, and gliding to a line beside the middle of the road. A waiting
 * racer is hidden by WaitForPlayer until TriggerDelay shows it and calls GameplayStart. Until then
 * DelayedCurrentNormalizedTime makes up its progress from the player's distance to the trigger.
 */
#include "game/racing/track_race/ComputerAnimController.h"

#include "engine/core/Clock.h"
#include "game/racing/track_race/GameplayAnimController.h"

using namespace engine;

// Waiting for the player

void ComputerAnimController::HideHolder() {
    playerParent->SetActive(false);
}

void ComputerAnimController::WaitForPlayer() {
    startRaceTime = float(Clock::LevelTime());  // the later start keeps it
    endRaceTime = -1;
    HideHolder();
}

void ComputerAnimController::TriggerDelay() {
    const auto* race = GameplayAnimController::Instance();
    if (!delayCollider || (race && race->IsDestroyed())) return;
    delayCollider->SetEnabled(false);
    // Without the collider the racer no longer counts as waiting: a second trigger does nothing,
    // and the progress comes from CurrentNormalizedTime again.
    delayCollider = nullptr;
    playerParent->SetActive(true);
    GameplayStart();
}

float ComputerAnimController::DelayColliderDistanceFromStart() {
    // Measured once and kept, so the value outlasts the collider; it stays -1 if there was none at
    // the first call.
    if (delayDistance < 0 && delayCollider) delayDistance = delayCollider->Position().Length();
    return delayDistance;
}

float ComputerAnimController::DelayedCurrentNormalizedTime() {
    const auto* race = GameplayAnimController::Instance();
    if (!delayCollider || !race) return CurrentNormalizedTime;
    const float playerStart = race->startTimeNormalized();
    // The racer's start as a share of the way that the player has from his own start: 0.55 of the
    // clip with a player's start at 0.1 gives 0.5.
    const float ownStart = ((startTime - StartShift()) / AnimLength() - playerStart) / (1 - playerStart);
    const float left = Distance(race->Position(), delayCollider->Position()) / DelayColliderDistanceFromStart();
    // With half of the distance left, a start at 0.5 shows as 0.25. The maximum keeps the racer
    // from sliding back on the meter when the player's distance grows for a while.
    lastDelayedProgress = std::max(lastDelayedProgress, ownStart * (1 - Clamp01(left)));
    return lastDelayedProgress;
}

// On the road

void ComputerAnimController::TurnAround() {
    playerParent->Turn({0, 180, 0});
}

// Puts the racer there at once; FollowLine then glides on from the same x.
void ComputerAnimController::PlaceBesideRoad(float x) {
    targetLocalPos.x = x;
    if (playerObject) playerObject->SetLocalPosition({x, 0, 0});
}

void ComputerAnimController::FollowLine(float x) {
    // Covers a share of the gap that grows with the frame time, 0.12 of it for 0.02 seconds at a
    // speed of 6, and at most the whole.
    targetLocalPos.x += (x - targetLocalPos.x) * Clamp01(Clock::SmoothFrameTime() * targetPosLerpSpeed);
    playerObject->SetLocalPosition(targetLocalPos);
}

// The order matters: the speeds replace what the base start has set, the shares are refreshed from
// them, and listeners hear of the start when all is in place.
void ComputerAnimController::StartRace(float clipTime) {
    BaseAnimController::GameplayStart();
    TakeSpeeds();
    RefreshSpeedShares();
    PlayFrom(clipTime);
    isGameplaySpeedChanging = false;
    SetEnabled(true);
    OnAnimStartEvent.Raise(this);
}

/// Opponents start at full speed.
void ComputerAnimController::TakeSpeeds() {
    const auto* race = GameplayAnimController::Instance();
    // Without a race the speeds stay as they were.
    if (!race) return;
    gameplayMinSpeed = race->GetMinAnimationSpeed(true) * speedMultiplierFactor;
    gameplayAverageSpeed = race->GetAverageAnimationSpeed(false) * speedMultiplierFactor;
    gameplayMaxSpeed = race->GetMaxAnimationSpeed(true, false) * speedMultiplierFactor;
    gameplayTargetAcceleration = race->GetAnimationAcceleration(speedUpgradeLevel, true, true) * speedMultiplierFactor;
    gameplayAnimSpeed = race->GetAnimationSpeed(speedUpgradeLevel, true, true, true) * speedMultiplierFactor;
    // Current and target speed are equal, so there is nothing left to speed up to.
    gameplayTargetSpeed = currentGameplayTargetSpeed = gameplayAnimSpeed;
}

DESCRIBE(ComputerAnimController, BaseAnimController) {
    FIELDS(delayCollider, speedUpgradeLevel, speedMultiplierFactor, targetPosLerpSpeed, localPosX);
    OPERATIONS(TriggerDelay);
}
