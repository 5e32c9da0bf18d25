#include "game/racing/track_race/RivalPace.h"

#include "engine/core/Clock.h"
#include "game/core/flow/GameManager.h"
#include "game/core/levels/LevelSelectController.h"
#include "game/economy/upgrades/CarParameterManager.h"
#include "game/racing/track_race/GameplayAnimController.h"
#include "game/racing/track_race/OpponentIndicatorController.h"
#include "game/racing/track_race/ReviveController.h"

using namespace engine;

static constexpr float HighestRivalLevel = 10;
static constexpr float Near = 18;    ///< metres ahead or behind
static constexpr float Edge = 5.8f;  ///< metres from the middle of the road

void RivalPace::OnStart() {
    for (auto* rival : AllBelow<OpponentGameplayAnimController>(Inactive::Include))
        rivals.push_back({.racer = rival, .waves = 1 + int(rivals.size()) % 2, .level = rival->speedUpgradeLevel});
}

void RivalPace::OnUpdate() {
    GameManager::inGameplay ? Fight() : Prepare();
}

/// Upgrades are bought until the race starts, and then the rivals read their level.
void RivalPace::Prepare() {
    const auto* race = GameplayAnimController::Instance();
    const auto* upgrades = CarParameterManager::Instance();
    if (!race || !upgrades) return;
    // The player gets faster in whole levels only, but is to gain on them with every purchase.
    const float bought = upgrades->AvgUpgradesLvl();
    const float taken = float(RoundToInt(bought)) - (1 - keepUp) * bought;
    auto* levels = LevelSelectController::Instance();
    const float roadLevel = level + everyRound * float(levels ? levels->TotalLoopCount() : 0);
    for (const Rival& rival : rivals)
        if (rival.racer)
            rival.racer->speedUpgradeLevel =
                rival.level + roadLevel + taken * HighestRivalLevel / float(std::max(race->maxUpgrade, 1));
}

void RivalPace::Fight() {
    const auto* race = GameplayAnimController::Instance();
    if (!race || !race->isPlayingAnim) return;
    for (Rival& rival : rivals)
        if (rival.racer && rival.racer->isPlayingAnim) {
            Drive(rival, *race);
            GiveWay(rival, *race);
        }
}

/// Metres from the player to where a rival comes onto the road, now.
static float FirstLead(const OpponentGameplayAnimController& racer, const GameplayAnimController& race, float metres) {
    const float resumed = ReviveController::ItsRevive ? ReviveController::ReviveTime.Value() : 0;
    return metres * (racer.startTime + OpponentIndicatorController::GetReviveTime(racer.ObjectName()) - race.startTime -
                     std::max(race.CurrentTime, resumed));
}

void RivalPace::Drive(Rival& rival, const GameplayAnimController& race) const {
    OpponentGameplayAnimController& racer = *rival.racer;
    const float metres = race.AnimDistance() / (race.AnimLength() - race.startTime);  // in a second of the clip
    const float before = std::exchange(rival.gap, racer.CurrentDistance() - race.CurrentDistance());
    if (!std::exchange(rival.isOff, true)) rival.lead = FirstLead(racer, race, metres);

    const float usual = race.gameplayTargetSpeed, own = racer.gameplayTargetSpeed;
    if (racer.isInPitStopArea || race.isInPitStopArea) {  // all stop there, one after the other
        rival.lead += punish * (rival.gap - before);
        return;
    }
    rival.lead += metres * Clock::FrameTime() * (own - usual + punish * (usual - race.gameplayAnimSpeed));
    if (racer.canUseFakeStartTime()) return;
    const float part = Clamp01(race.CurrentNormalizedTime);
    const float wanted = std::copysign(together * std::log1p(std::abs(rival.lead) / together), rival.lead) -
                         swing * (1 - part) * std::sin(2 * Pi * float(rival.waves) * part);
    const float speed = usual + quickness * (wanted - rival.gap) / metres;
    racer.currentGameplayTargetSpeed = Clamp(speed, (1 - effort) * own, (1 + effort) * own);
    racer.isGameplaySpeedChanging = true;
}

/// Side by side they fight for longer than in a crash.
void RivalPace::GiveWay(const Rival& rival, const GameplayAnimController& race) const {
    OpponentGameplayAnimController& racer = *rival.racer;
    if (!racer.playerObject || !race.playerObject) return;
    float wanted = 0;
    if (std::abs(rival.gap) < Near) {
        const float player = race.playerObject->LocalPosition().x, own = racer.playerObject->LocalPosition().x;
        const float line = own - racer.aside;
        const float side = own < player ? -1 : 1;
        if (side * (line - player) < room) wanted = Clamp(player + side * room, -Edge, Edge) - line;
    }
    const float step = nimble * Clock::FrameTime();
    racer.aside += Clamp(wanted - racer.aside, -step, step);
}

DESCRIBE(RivalPace, Component) {
    FIELDS(level, everyRound, keepUp, punish, together, swing, quickness, effort, room, nimble);
}
