#pragma once
#include "game/level/Refs.h"

/// Shows and hides things from a lap on: a barrier that opens, a shortcut that closes.
class LapCountDisableObject : public engine::Component {
public:
    int disableFromLap = 2;
    Refs<engine::SceneObject> objectToEnableOnTrigger, objectToDisableOnTrigger;

    void TryUpdatObjects(int lapCount, int totalLapCount);
    void UpdateObjects(bool triggered);

    void OnCreate() override;
};
