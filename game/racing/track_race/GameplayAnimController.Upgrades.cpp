/*
 * Turns upgrade levels into speed, acceleration and steering. A level is divided by the highest
 * one, and that share is looked up in a curve. The overloads without arguments take the player's
 * level from CarParameterManager, or 0 without it, and add addUpgradeForFastAnim. Speed also needs
 * the measured road length from AnimDistance.
 */
#include "game/racing/track_race/GameplayAnimController.h"
#include "game/core/edition/ProjectTypeHelper.h"
#include "game/core/levels/LevelSelectController.h"
#include "game/economy/upgrades/CarParameterManager.h"
#include "game/racing/rider/PlayerAnimController.h"
#include "game/racing/steering/TransformMoveOnInput.h"

using namespace engine;

float GameplayAnimController::HighestUpgrade(bool forOpponent, bool canUseLoop) const {
    // Opponents keep their own fixed scale, whatever maximum is set for the player.
    if (forOpponent) return OpponentMaxUpgrade;
    auto* levels = canUseLoop ? LevelSelectController::Instance() : nullptr;
    return float(levels && levels->TotalLoopCount() > 0 ? maxUpgradeAfterLoop : maxUpgrade);
}

/// A clip of the same duration gives the same metres per second on a road of any length.
float GameplayAnimController::GetAnimationSpeed(float upgrade, bool forOpponent, bool canUseLoop,
                                                bool canUseAddUpgrade) const {
    // A negative upgrade counts as 0 before the extra levels are added.
    const float level = std::max(upgrade, 0.0f) + float(canUseAddUpgrade ? addUpgradeForFastAnim : 0);
    // With the default curve, level 5 of 10 gives a share of 0.5 and a factor of 1.05.
    const float factor = speedCurve.Evaluate(level / HighestUpgrade(forOpponent, canUseLoop));
    const float distance = AnimDistance();
    // AnimDistance starts at the start time, so the piece before it is added back, and the piece
    // for the end likewise: 900 m with a start at 0.1 and an end at 0.9 gives 1000 + 1000 - 900 =
    // 1100 m.
    const float wholeRoad = distance / endTimeNormalized + distance / (1 - startTimeNormalized()) - distance;
    // The result is a clip speed, so twice the road halves it. A road without length gives 0 and
    // no division by zero.
    return wholeRoad > 0 ? speedCurveMultiplier * factor * 6 * defAnimLengthInMeters / wholeRoad : 0;
}

float GameplayAnimController::GetAnimationSpeed() const {
    const auto* upgrades = CarParameterManager::Instance();
    // Speed takes the average rounded to a whole level, while acceleration takes it as it is: 4.6
    // drives at level 5 but accelerates at 4.6.
    return GetAnimationSpeed(upgrades ? float(RoundToInt(upgrades->AvgUpgradesLvl())) : 0, false, true, true);
}

/// Of the player's, also for opponents.
float GameplayAnimController::GetAverageAnimationSpeed(bool) const {
    return (GetMinAnimationSpeed(false) + GetMaxAnimationSpeed(false, false)) / 2;
}

float GameplayAnimController::GetMaxAnimationSpeed(bool forOpponent, bool getUnclamped) const {
    const int upgrade = forOpponent ? OpponentMaxUpgrade : getUnclamped ? maxUpgrade * 2 : maxUpgrade;
    return GetAnimationSpeed(float(upgrade), forOpponent, false, false);
}

float GameplayAnimController::GetAnimationAcceleration(float upgrade, bool forOpponent, bool canUseAddUpgrade) const {
    const float level = upgrade + float(canUseAddUpgrade ? addUpgradeForFastAnim : 0);
    return accelerationCurve.Evaluate(level / HighestUpgrade(forOpponent, true));
}

float GameplayAnimController::GetAnimationAcceleration() const {
    const auto* upgrades = CarParameterManager::Instance();
    return GetAnimationAcceleration(upgrades ? upgrades->AvgUpgradesLvl() : 0, false, true);
}

float GameplayAnimController::GetSteeringFactor(float upgrade, bool forOpponent, bool canUseAddUpgrade) const {
    static constexpr EditionSet SteersByRange{Edition38, Edition41, Edition42};
    const float level = upgrade + float(canUseAddUpgrade ? addUpgradeForFastAnim : 0);
    const float factor =
        steeringFactorCurve.Evaluate(level / HighestUpgrade(forOpponent, true)) * steeringCurveMultiplier;
    const auto* steering =
        !forOpponent && ProjectTypeHelper::Is(SteersByRange) ? Below<TransformMoveOnInput>() : nullptr;
    // A range of 3 leaves the factor alone; a range of 6 turns 1.2 into 0.6.
    return steering ? factor * 3 / steering->moveRangeMinMax : factor;
}

float GameplayAnimController::GetSteeringFactor() const {
    const auto* upgrades = CarParameterManager::Instance();
    // Steering follows the boost level, not the average of the upgrades.
    return GetSteeringFactor(upgrades ? float(upgrades->BoostLevelReadyToUse()) : 0, false, true);
}

float GameplayAnimController::currentDownhillUphillSpeedFactor() const {
    // Downhill is asked first and wins if both should hold.
    if (allowIncreaseSpeedDownhill && PlayerAnimController::IsGoingToDownhill()) return increaseSpeedDownhillFactor;
    if (allowIncreaseSpeedUphill && PlayerAnimController::IsGoingToUphill()) return increaseSpeedUphillFactor;
    return 1;
}
