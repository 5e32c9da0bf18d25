/*
 * Runs a racer against the direction of the road, on one fixed line without wandering or catching
 * up. It is posed at startTime on creation, and with a delayCollider it stays hidden and waits for
 * the player instead of starting with the race.
 */
#include "game/racing/track_race/OpponentGameplayBackwardsAnimController.h"

using namespace engine;

void OpponentGameplayBackwardsAnimController::OnCreate() {
    BaseAnimController::OnCreate();
    TakeLastChildAsPlayer();
    TurnAround();
    PoseAt(startTime);
    PlaceBesideRoad(GetLocalPosShiftInX(startTimeNormalized()));
}

void OpponentGameplayBackwardsAnimController::OnStart() {
    BaseAnimController::OnStart();
    if (delayCollider) HideHolder();
}

void OpponentGameplayBackwardsAnimController::GameplayStart() {
    if (delayCollider) return WaitForPlayer();
    StartRace(startTime);
    // It goes on as it started, whatever lies on its way.
    gameplayTargetSpeed = currentGameplayTargetSpeed = gameplayAverageSpeed = gameplayTargetAcceleration = 0;
}

void OpponentGameplayBackwardsAnimController::OnLateUpdate() {
    // The sign is reversed because TurnAround has swapped its left and right.
    if (playerObject) FollowLine(-GetLocalPosShiftInX(CurrentNormalizedTimeIgnoredStartTime));
    BaseAnimController::OnLateUpdate();
}

DESCRIBE(OpponentGameplayBackwardsAnimController, ComputerAnimController) {}
