/*
 * Puts computer-run opponents beside the player, gives them strengths by level, lets them go after
 * the countdown and ranks all runners by the way they have left. Everything goes through the
 * static PlyersOrderList: Init empties it and has it refilled two frame ends later, and
 * GameplayStart and GameplayStartAfter321GO reach only the runners listed by then. The component's
 * enabled state gates the ranking: GameplayStart switches it on, GameplayStop off.
 */
#include "game/characters/runner_race/CorvalloOpponentsManager.h"

#include <algorithm>

#include "engine/math/Random.h"
#include "engine/storage/Resources.h"
#include "game/characters/runner_race/CorvalloManager.h"
#include "game/core/flow/GameManager.h"
#include "game/core/levels/LevelSelectController.h"

using namespace engine;

void CorvalloOpponentsManager::OnStart() {
    if (auto* game = GameManager::Instance()) {
        game->OnGameplayStart.Subscribe(this, &CorvalloOpponentsManager::GameplayStart);
        game->OnGameplayStop.Subscribe(this, &CorvalloOpponentsManager::GameplayStop);
    } else {
        GameplayStart();
    }
    SetEnabled(false);
}

// Who runs

void CorvalloOpponentsManager::Init() {
    RemoveOpponents();
    PlyersOrderList.clear();
    for (int i = 0; i < CorvalloManager::MAX_OPPONENT_COUNT; ++i) {
        if (auto* original = Resources::Find<SceneObject>(opponentTemplatePath))
            Copy(original, Host())->SetPosition(GetPositionForOpponent(i));
        else
            Log::Error("CorvalloOpponentsManager: Prefab not found at path: " + opponentTemplatePath);
    }
    StartRoutine(ListRunnersLater());
}

/// Those of the level before, when the player has chosen another one, maybe before they were listed.
void CorvalloOpponentsManager::RemoveOpponents() {
    for (auto* runner : FindAll<ThirdPersonController>(Inactive::Include)) {
        if (!runner->opponentAI) continue;
        runner->Host()->SetActive(false);  // or it would still take a number
        Destroy(runner->Host());
    }
}

Vector3 CorvalloOpponentsManager::GetPositionForOpponent(int i) const {
    auto* race = CorvalloManager::Instance();
    const auto* player = race ? race->CurrentPlayerController() : nullptr;
    // Integer division pairs the opponents into rows: 0 and 1 stand 1 to the right and left and
    // 0.1 ahead, 2 and 3 stand 2 to each side and 0.2 ahead.
    const float row = float(i / 2 + 1);
    return (player ? player->Position() : Vector3()) + Vector3(i % 2 ? -row : row, 0, 0.1f * row);
}

void CorvalloOpponentsManager::ListRunners() {
    const auto runners = FindAll<ThirdPersonController>();
    PlyersOrderList.Value().assign(runners.begin(), runners.end());
}

Routine CorvalloOpponentsManager::ListRunnersLater() {
    co_await EndOfFrame();
    co_await EndOfFrame();
    ListRunners();
}

void CorvalloOpponentsManager::Reinit() {
    // An empty list has no lost runner, so between Init and the second frame end nothing is listed
    // here.
    if (std::ranges::any_of(PlyersOrderList, [](const auto& runner) { return !runner; })) ListRunners();
}

// The run

void CorvalloOpponentsManager::GameplayStart() {
    const int level = LevelSelectController::CurrentLevelIndex();
    // Levels wrap around the list: with three entries, level 4 takes entry 1.
    const int upgrade = upgradeForLevels.empty() ? 0 : upgradeForLevels[level % upgradeForLevels.size()];
    const auto* race = CorvalloManager::Instance();
    auto& random = Random::Shared();
    for (const auto& runner : PlyersOrderList) {
        if (!race || !runner || !runner->opponentAI) continue;
        // Opponents share the level's upgrade, and the random extra spreads them out, here by up
        // to 0.66 metres per second.
        runner->SprintSpeed = race->GetSprintSpeed(upgrade, 0) + random.Range(0.0f, 0.66f);
        runner->MoveSpeed = race->GetMoveSpeed(upgrade) + random.Range(0.0f, 0.66f);
        runner->JumpHeight = race->GetJumpHeight(upgrade, 0) + random.Range(0.0f, 0.33f);
        runner->BlockJump(true);
        runner->allowToRespawn = !dontAllowOpponentAIToRespawnOnLevel0 || level != 0;
    }
    SetEnabled(true);
}

void CorvalloOpponentsManager::GameplayStartAfter321GO() {
    for (const auto& runner : PlyersOrderList)
        if (runner) runner->allowMove = true;
    StartRoutine(AllowJumps());
}

/// One after the other, so that they don't leap as one.
Routine CorvalloOpponentsManager::AllowJumps() {
    // A copy, because the list may be refilled or sorted while this routine waits.
    const std::vector<Ref<ThirdPersonController>> runners = PlyersOrderList;
    co_await Seconds(1);
    for (const auto& runner : runners) {
        if (!runner || !runner->opponentAI) continue;
        // The waits add up: with four opponents the last may jump 3 to 7 seconds after the
        // countdown. A runner can vanish meanwhile, hence the second check.
        co_await Seconds(Random::Shared().Range(0.5f, 1.5f));
        if (runner) runner->BlockJump(false);
    }
}

// Places

void CorvalloOpponentsManager::OnLateUpdate() {
    // Six calls return and the seventh ranks.
    if (updateHelperCounter++ <= 5) return;
    updateHelperCounter = 0;
    SetPlayerPositions();
}

void CorvalloOpponentsManager::SetPlayerPositions() {
    // Must come first: the sorting below dereferences each runner, so lost ones have to be off the
    // list.
    Reinit();
    const auto* race = CorvalloManager::Instance();
    if (!race) return;
    // Those who have arrived all have no way left: their times count.
    const auto wayAndTime = [&](const Ref<ThirdPersonController>& runner) {
        // Way left decides first, time only among the arrived: (0, 31) ranks before (0, 33), and
        // both before (12.5, 0).
        const float wayLeft = race->GetDistanceToFinishForPositioning(*runner);
        return std::pair(wayLeft, wayLeft > 0 ? 0 : runner->finishTime);
    };
    // Stable, so runners level with each other keep their order and don't swap places from one
    // ranking to the next.
    std::ranges::stable_sort(PlyersOrderList, {}, wayAndTime);
    int place = 0;
    const std::vector<Ref<ThirdPersonController>> ranked = PlyersOrderList;  // whoever hears of a place may look there
    for (const auto& runner : ranked) runner->SetCurrentPlaceIndex(++place);
}

DESCRIBE(CorvalloOpponentsManager, Component) {
    FIELDS(opponentTemplatePath, upgradeForLevels, dontAllowOpponentAIToRespawnOnLevel0);
    OPERATIONS(GameplayStartAfter321GO);
}
