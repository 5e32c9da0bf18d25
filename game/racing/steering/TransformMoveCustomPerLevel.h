#pragma once
#include "game/economy/roster/NewCarCounterManager.h"

/// How far and how quickly the player steers in this level.
class TransformMoveCustomPerLevel : public engine::Component {
public:
    float moveRangeMinMax = 9;  ///< metres to each side
    float moveSpeedFactor = 1;

    void OnStart() override;

private:
    void SelectedCar(const NewCarCounterManager::CarSettings&) { Apply(); }
    void Apply();
};
