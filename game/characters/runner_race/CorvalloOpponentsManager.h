#pragma once
#include <vector>

#include "engine/core/Static.h"
#include "game/characters/runner_race/ThirdPersonController.h"
#include "game/core/flow/SceneSingleton.h"

/// Brings the player's opponents to the start of the runner race and ranks all runners by their way to the goal.
class CorvalloOpponentsManager : public Utils::SceneSingleton<CorvalloOpponentsManager> {
public:
    /// All runners in the order of their places.
    static inline engine::Static<std::vector<engine::Ref<ThirdPersonController>>> PlyersOrderList;

    std::string opponentTemplatePath = "/OpponentObject";
    std::vector<int> upgradeForLevels;  ///< how far the opponents are upgraded, by level; begins again behind the last
    bool dontAllowOpponentAIToRespawnOnLevel0 = false;

    void Init();
    /// Beside the player, right and left in turn.
    engine::Vector3 GetPositionForOpponent(int i) const;
    /// Lists the runners of the scene anew when one of the list is gone.
    void Reinit();
    void GameplayStart();
    void GameplayStop() { SetEnabled(false); }
    /// The countdown has ended: everybody may run.
    void GameplayStartAfter321GO();
    void SetPlayerPositions();

    void OnStart() override;
    void OnLateUpdate() override;

private:
    static void RemoveOpponents();
    static void ListRunners();
    engine::Routine ListRunnersLater();
    engine::Routine AllowJumps();

    int updateHelperCounter = 0;  ///< frames since the last ranking
};
