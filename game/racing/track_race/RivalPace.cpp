#include "game/racing/track_race/RivalPace.h"

#include "game/core/flow/GameManager.h"
#include "game/economy/upgrades/CarParameterManager.h"
#include "game/racing/track_race/GameplayAnimController.h"

using namespace engine;

static constexpr float HighestRivalLevel = 10;

void RivalPace::OnStart() {
    for (auto* rival : AllBelow<OpponentGameplayAnimController>(Inactive::Include))
        rivals.push_back({rival, rival->speedUpgradeLevel});
}

/// Upgrades are bought until the race starts, and then the rivals read their level.
void RivalPace::OnUpdate() {
    if (GameManager::inGameplay) return SetEnabled(false);
    const auto* race = GameplayAnimController::Instance();
    const auto* upgrades = CarParameterManager::Instance();
    if (!race || !upgrades) return;
    // In whole levels, as the player gets faster.
    const float bought = float(RoundToInt(upgrades->AvgUpgradesLvl())) / float(std::max(race->maxUpgrade, 1));
    for (const Rival& rival : rivals)
        if (rival.racer) rival.racer->speedUpgradeLevel = rival.level + level + keepUp * bought * HighestRivalLevel;
}

DESCRIBE(RivalPace, Component) {
    FIELDS(level, keepUp);
}
