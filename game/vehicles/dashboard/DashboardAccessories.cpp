/*
 * Switches its object off at the start when the current level index lies outside a range that
 * includes both ends.
 */
#include "game/vehicles/dashboard/DashboardAccessories.h"

#include "game/core/levels/LevelSelectController.h"

using namespace engine;

void DashboardAccessories::OnStart() {
    const int level = LevelSelectController::CurrentLevelIndex();
    if (level < unlockFromLevelIndex || level > unlockToLevelIndex) Host()->SetActive(false);
}

DESCRIBE(DashboardAccessories, Component) {
    FIELDS(unlockFromLevelIndex, unlockToLevelIndex);
}
