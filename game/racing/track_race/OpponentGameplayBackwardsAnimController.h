#pragma once
#include "game/racing/track_race/ComputerAnimController.h"

/// A racer that comes toward the player: it plays its road backwards.
class OpponentGameplayBackwardsAnimController : public ComputerAnimController {
public:
    bool itsBackwards() const override { return true; }
    /// Metres to the side at a share of the road.
    float GetLocalPosShiftInX(float percentage) const { return localPosX.Evaluate(percentage); }

    void GameplayStart() override;

    void OnCreate() override;
    void OnStart() override;
    void OnLateUpdate() override;
};
