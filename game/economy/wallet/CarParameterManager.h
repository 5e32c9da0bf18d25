#pragma once
#include "engine/core/Event.h"
#include "game/core/flow/SceneSingleton.h"

/// The upgrades of the 3D vehicles.
class CarParameterManager : public Utils::SceneSingleton<CarParameterManager> {
public:
    /// How a vehicle is tuned for a run.
    struct CarParameters {
        float frictionSlip = 0, frictionValue = 0;  ///< peak of the tyres' forward grip
        float torque = 0;                           ///< newton metres
        float accelerationBoost = 0, flyingBoost = 0;
        float flyingBoostTime = 0;  ///< seconds
        float jumpBoost = 0;
        float speedAcceleratioForce = 0;
        float speedLimit = 0;  ///< km/h
        float startTimeScale = 0;
    };

    /// The new level.
    static inline engine::Static<engine::Event<int>> EngineUpgradeEvent, BoostUpgradeEvent, CoinsBonusUpgradeEvent;

    CarParameters currentParameters;

    float GetStartTimeScale() const { return currentParameters.startTimeScale; }
    int engineUpgradeIndex() { return 0; }
    int tiresUpgradeIndex() { return 0; }
    float MaxUpgradesLvl() { return 0; }
    int GetEngineUpgradePrice() { return 10; }
    int GetBoostUpgradePrice() { return 10; }
    int GetCurrentMaxUpgradePrice() { return 10; }
    float GetCurrentCoinMultiplier() { return 1; }
    void UpdateCurrentCarParameters() {}
    void RefreshBoard() {}
    void ClearAllUpgradesPerLevels() {}
};
