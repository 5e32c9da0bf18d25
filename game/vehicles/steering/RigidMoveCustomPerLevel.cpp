#include "game/vehicles/steering/RigidMoveCustomPerLevel.h"

#include "game/vehicles/car/RearWheelDrive.h"
#include "game/vehicles/steering/RigidMoveOnInput.h"

using namespace engine;

void RigidMoveCustomPerLevel::SelectedCar(const NewCarCounterManager::CarSettings& settings) {
    VehicleFollower::SelectedCar(settings);
    if (!rwd) return;
    if (useCustomConstantForce && rwd->constForce) {
        rwd->constForce->relativeForce = {};
        rwd->constForce->force = customConstantForce;
    }
    if (auto* steering = rwd->Get<RigidMoveOnInput>()) steering->moveRangeMinMax = moveRangeMinMax;
}

DESCRIBE(RigidMoveCustomPerLevel, Component) {
    FIELDS(moveRangeMinMax, useCustomConstantForce, customConstantForce);
}
