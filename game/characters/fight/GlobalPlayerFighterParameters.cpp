/*
 * Answers two questions for a fight: which upgrade index counts as full on the selected level, and
 * with what force a figure is thrown.
 */
#include "game/characters/fight/GlobalPlayerFighterParameters.h"

#include "engine/math/Random.h"
#include "game/core/levels/LevelSelectController.h"

using namespace engine;

int GlobalPlayerFighterParameters::GetCurrentMaxUpgradeIndex() const {
    auto* levels = LevelSelectController::Instance();
    const int level = levels ? levels->CurrentSelectedLevelIndex() : 0;
    // Levels past the end share the last entry: with the default list, level 12 gives 30. The list
    // needs at least one entry, as at() throws on an empty one.
    return maxUpgradeIndexPerLevel.at(Clamp(level, 0, int(maxUpgradeIndexPerLevel.size()) - 1));
}

Vector3 GlobalPlayerFighterParameters::GetRagdollForce(bool isPlayer) const {
    // A negative share counts as 0. The default 0.15 scales the force by 0.85 to 1.15.
    const float spread = std::max(0.0f, enableRagdollForceRandomizeFactor);
    return (isPlayer ? playerRagdollForce : bossRagdollForce) * (1 + Random::Shared().Range(-spread, spread));
}

DESCRIBE(FighterRanges) {
    FIELDS(minHP, maxHP, minHitPower, maxHitPower, minHitInterval, maxHitInterval, minOpponentAutoDodge,
           maxOpponentAutoDodge);
}
DESCRIBE(GlobalPlayerFighterParameters, Component, FighterRanges) {
    FIELDS(playerRagdollForce, bossRagdollForce, enableRagdollForceRandomizeFactor, maxUpgradeIndexPerLevel);
}
