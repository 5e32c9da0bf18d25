#pragma once
#include "engine/core/Static.h"
#include "game/characters/ragdoll/RagdollController.h"
#include "game/level/ball/BallController.h"

/// A set of balls, one for each button of the pre-gameplay board. Only the chosen one is there.
class BallSelection : public engine::Component {
public:
    static inline engine::Static<int> currentIndex{0};    ///< the chosen ball
    static inline engine::Static<int> lastLevelIndex{0};  ///< on which level it was chosen

    Refs<BallController> balls;
    engine::Ref<RagdollController> ragdollController;  ///< who kicks

    void Initialize();
    void SelectBall(int index);

    void OnCreate() override;
    void OnStart() override;

private:
    void ButtonDown(int index);
    void ButtonUnlocked(int index) { SelectBall(index); }
    void StartJump();
    /// Null when there is none.
    BallController* CurrentBall() const;
};
