/*
 * Gives the selected vehicle the level's steering range and, if wanted, its constant force. The
 * vehicle's own range is kept and put back when this is destroyed.
 */
#include "game/vehicles/steering/RigidMoveCustomPerLevel.h"

#include "game/vehicles/car/RearWheelDrive.h"
#include "game/vehicles/steering/RigidMoveOnInput.h"

using namespace engine;

void RigidMoveCustomPerLevel::SelectedCar(const NewCarCounterManager::CarSettings& settings) {
    VehicleFollower::SelectedCar(settings);
    if (!rwd) return;
    if (useCustomConstantForce && rwd->constForce) {
        // The relative force turns with the vehicle and would add to the level's force, so it is
        // cleared.
        rwd->constForce->relativeForce = {};
        rwd->constForce->force = customConstantForce;
    }
    auto* selected = rwd->Get<RigidMoveOnInput>();
    // A second selection of the same vehicle would save the level's range as the vehicle's own.
    if (!selected || selected == steering) return;
    steering = selected;
    ownRange = std::exchange(steering->moveRangeMinMax, moveRangeMinMax);
}

/// The vehicle may go on to a level without a width of its own.
void RigidMoveCustomPerLevel::OnDestroy() {
    if (steering) steering->moveRangeMinMax = ownRange;
}

DESCRIBE(RigidMoveCustomPerLevel, Component) {
    FIELDS(moveRangeMinMax, useCustomConstantForce, customConstantForce);
}
