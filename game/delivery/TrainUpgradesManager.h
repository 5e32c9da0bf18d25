#pragma once
#include "game/core/flow/SceneSingleton.h"

/// The upgrades of the delivery vehicle: engine 0, capacity 1, income 2.
class TrainUpgradesManager : public Utils::SceneSingleton<TrainUpgradesManager> {
public:
    int GetCurrentAverageUpgradePrice() const { return 0; }
    void AddVideoUpgrade(int upgradeIndex) { (void)upgradeIndex; }
};
