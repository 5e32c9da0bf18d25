#include "game/racing/track_race/RivalPace.h"

#include "game/core/flow/GameManager.h"
#include "game/economy/upgrades/CarParameterManager.h"
#include "game/racing/track_race/GameplayAnimController.h"

using namespace engine;

static constexpr float HighestRivalLevel = 10;
static constexpr float Rest = 0.1f;  ///< of the race, over which the last fight ends

void RivalPace::OnStart() {
    for (auto* rival : AllBelow<OpponentGameplayAnimController>(Inactive::Include))
        rivals.push_back({rival, rival->speedUpgradeLevel});
}

void RivalPace::OnUpdate() {
    GameManager::inGameplay ? Fight() : Prepare();
}

/// Upgrades are bought until the race starts, and then the rivals read their level.
void RivalPace::Prepare() const {
    const auto* race = GameplayAnimController::Instance();
    const auto* upgrades = CarParameterManager::Instance();
    if (!race || !upgrades) return;
    // In whole levels, as the player gets faster.
    const float bought = float(RoundToInt(upgrades->AvgUpgradesLvl())) / float(std::max(race->maxUpgrade, 1));
    for (const Rival& rival : rivals)
        if (rival.racer) rival.racer->speedUpgradeLevel = rival.level + level + keepUp * bought * HighestRivalLevel;
}

void RivalPace::Fight() const {
    const auto* race = GameplayAnimController::Instance();
    if (!race || !race->isPlayingAnim) return;
    const float effort = Clamp01((lastBend + Rest - race->CurrentNormalizedTime) / Rest);
    for (size_t i = 0; i < rivals.size(); ++i) {
        OpponentGameplayAnimController* racer = rivals[i].racer;
        if (!racer || !racer->isPlayingAnim || racer->isInPitStopArea) continue;
        const float ahead = racer->CurrentDistance() - race->CurrentDistance();
        const float place = lead * (1 - float(i) / float(rivals.size()));
        const float missing = Clamp((place - ahead) / reach, -1.0f, 1.0f);
        const float factor = 1 + effort * missing * (missing < 0 ? wait : chase);
        racer->currentGameplayTargetSpeed = factor * racer->gameplayTargetSpeed;
        racer->isGameplaySpeedChanging = true;
    }
}

DESCRIBE(RivalPace, Component) {
    FIELDS(level, keepUp, lead, reach, wait, chase, lastBend);
}
