/*
 * Adjusts a vehicle's speed limit by the settings of the current level, or returns it unchanged
 * when the level has none.
 */
#include "game/vehicles/triggers/SpeedLimitPerLevel.h"

#include "game/economy/upgrades/CarParameterManager.h"

using namespace engine;

float SpeedLimitPerLevel::TryOverrideSpeedLimit(float currentSpeedLimit) {
    if (!instance) return currentSpeedLimit;
    instance->Init();
    return instance->debug_currentSpeedLimit = instance->Override(currentSpeedLimit);
}

float SpeedLimitPerLevel::Override(float limit) const {
    // The bounds apply to the multiplied limit: 200 at 0.5 gives 100, which a minimum of 120
    // raises to 120 and a maximum of 90 cuts to 90.
    limit *= speedLimitMultiplier;
    if (CanUseMinSpeedLimit() && limit < minSpeedLimit) return minSpeedLimit;
    if (CanUseClampSpeedLimit() && limit > clampedSpeedLimit) return clampedSpeedLimit;
    return limit;
}

void SpeedLimitPerLevel::Init() {
    // Several callers come here, whichever is first; the level's limit is looked up just once.
    if (isInited) return;
    isInited = true;
    instance = this;
    const auto* upgrades = CarParameterManager::Instance();
    if (overideSpeedByLevel && speedLevel > 0 && upgrades) clampedSpeedLimit = upgrades->GetSpeedLimitValue(speedLevel);
}

void SpeedLimitPerLevel::OnDestroy() {
    // A newer object may have taken the place already and must keep it.
    if (instance == this) instance = nullptr;
}

DESCRIBE(SpeedLimitPerLevel, Component) {
    FIELDS(speedLimitMultiplier, clampedSpeedLimit, overideSpeedByLevel, speedLevel, useMinSpeedLimit, minSpeedLimit);
}
