/*
 * Gathers the player and the opponents below its object, sends the opponents' progress to the
 * distance meter each update and ranks all racers afterwards in the late update. The order list
 * and the opponent count are static, so other classes read them without an instance. A second
 * static store, keyed by object name, carries times and identities over a revive: it is filled
 * before the reload and read while the new opponents are created.
 */
#include "game/racing/track_race/OpponentIndicatorController.h"

#include <cmath>
#include <limits>

#include "game/core/flow/GameManager.h"
#include "game/racing/match/OpponentNames.h"
#include "game/racing/track_race/GameplayAnimController.h"
#include "game/racing/track_race/ReviveController.h"
#include "game/vehicles/hud/DistanceManager.h"

using namespace engine;

void OpponentIndicatorController::OnCreate() {
    instance = this;
    // The list is static, so racers of an earlier race would otherwise stay in it. The player goes
    // in first and, as the sort is stable, stays ahead in a full tie.
    PlyersOrderList.clear();
    if (auto* player = GameplayAnimController::Instance()) PlyersOrderList.emplace_back(player);
    for (auto* opponent : AllBelow<OpponentGameplayAnimController>()) {
        opponentGameplays.emplace_back(opponent);
        PlyersOrderList.emplace_back(opponent);
    }
    const int count = int(opponentGameplays.size());
    opponentProgress.resize(count);
    OpponentGameplaysCount = count;
    if (auto* names = OpponentNames::Instance()) names->GenerateOpponentParamsAndCache(count);
    if (auto* meter = DistanceManager::Instance()) meter->SetOpponents(count);
}

void OpponentIndicatorController::OnStart() {
    // Stays off until gameplay starts, and also after that when there are no opponents; without a
    // GameManager it starts at once.
    SetEnabled(false);
    auto* game = GameManager::Instance();
    if (!game) return GameplayStart();
    game->OnGameplayStart.Subscribe(this, &OpponentIndicatorController::GameplayStart);
    game->OnGameplayStop.Subscribe(this, &OpponentIndicatorController::GameplayStop);
}

void OpponentIndicatorController::GameplayStart() {
    if (!opponentGameplays.empty()) SetEnabled(true);
}

void OpponentIndicatorController::OnUpdate() {
    for (size_t i = 0; i < opponentGameplays.size(); ++i) {
        // A vanished opponent keeps its slot and last progress, so the indices still match those
        // given to the meter.
        if (!opponentGameplays[i]) continue;
        OpponentGameplayAnimController& opponent = *opponentGameplays[i];
        opponentProgress[i] =
            opponent.IsEnabled() ? opponent.CurrentNormalizedTime : opponent.DelayedCurrentNormalizedTime();
    }
    if (auto* meter = DistanceManager::Instance()) meter->SetOpponentsDistance(opponentProgress);
}

// Places

/// What can't be measured counts as last: it would upset the order of the others.
static float Measured(float value) {
    return std::isnan(value) ? std::numeric_limits<float>::lowest() : value;
}

void OpponentIndicatorController::SetPlayerPositions() {
    // Empty references must go before the sort, which dereferences each racer; the places then
    // also run without gaps.
    std::erase_if(PlyersOrderList.Value(), [](const auto& racer) { return !racer; });
    std::ranges::stable_sort(PlyersOrderList.Value(), std::ranges::greater(), [](const BaseAnimController* racer) {
        // The race time only decides between equal progress: (0.5, 20) stands before (0.5, 18),
        // and both before (0.4, 30).
        return std::pair(Measured(racer->CurrentNormalizedTimeOrRaceTimeForPositioning()),
                         Measured(racer->CurrentRaceTime()));
    });
    for (size_t i = 0; i < PlyersOrderList.size(); ++i) PlyersOrderList[i]->SetCurrentPlaceIndex(int(i) + 1);
}

// Revives

void OpponentIndicatorController::SaveTimeForRevive(float reviveBackTime) {
    if (!instance) return;
    reviveTimes.clear();
    // An opponent at 30 s with 3 s to go back is stored at 27. Names must differ, since a later
    // opponent of the same name overwrites the entry.
    for (const auto& opponent : instance->opponentGameplays)
        if (opponent)
            reviveTimes[opponent->ObjectName()] = {
                opponent->IsDestroyed() ? DestroyedBeforeRevive : opponent->CurrentTime - reviveBackTime,
                opponent->PlayerParams};
}

float OpponentIndicatorController::GetReviveTime(const std::string& name) {
    // Outside a revive, or for an unknown name, the result is 0, which means a normal start.
    const auto found = reviveTimes.find(name);
    return ReviveController::ItsRevive && found != reviveTimes.end() ? found->second.time : 0;
}

const PlayerParamsClass* OpponentIndicatorController::GetRevivedIdentity(const std::string& name) {
    // The pointer leads into the store, so it is valid only until the next save or reset clears
    // it.
    const auto found = reviveTimes.find(name);
    return ReviveController::ItsRevive && found != reviveTimes.end() ? &found->second.identity : nullptr;
}

DESCRIBE(OpponentIndicatorController, Component) {}
