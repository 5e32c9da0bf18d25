#pragma once
#include <map>
#include <string>
#include <vector>

#include "game/racing/track_race/OpponentGameplayAnimController.h"

/// Ranks the racers of a track race. The opponents stand below its object.
/// Keeps how far each of them had got while the scene is loaded anew for a revive.
class OpponentIndicatorController : public engine::Component {
public:
    static inline engine::Static<std::vector<engine::Ref<BaseAnimController>>>
        PlyersOrderList;                                           ///< the first one first
    static inline engine::Static<int> OpponentGameplaysCount{-1};  ///< -1: no race yet

    static OpponentIndicatorController* Instance() { return instance; }

    static void SaveTimeForRevive(float reviveBackTime);
    static void ResetTimeForRevive() { reviveTimes.clear(); }
    /// Seconds of the clip that an opponent goes on from; `DestroyedBeforeRevive` when it was out of the race.
    static float GetReviveTime(const std::string& name);
    static constexpr float DestroyedBeforeRevive = -999;
    /// Who an opponent was before the revive; none: somebody new.
    static const PlayerParamsClass* GetRevivedIdentity(const std::string& name);

    void GameplayStart();
    void GameplayStop() { SetEnabled(false); }
    void SetPlayerPositions();

    void OnCreate() override;
    void OnStart() override;
    void OnUpdate() override;
    void OnLateUpdate() override { SetPlayerPositions(); }

private:
    static inline engine::Static<engine::Ref<OpponentIndicatorController>> instance;
    struct Revived {
        float time;
        PlayerParamsClass identity;
    };
    static inline engine::Static<std::map<std::string, Revived>> reviveTimes;  ///< by object name

    std::vector<engine::Ref<OpponentGameplayAnimController>> opponentGameplays;
    std::vector<float> opponentProgress;
};
