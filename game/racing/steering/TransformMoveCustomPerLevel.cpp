/*
 * Hands the level's steering range and speed to the current vehicle and to the revive logic. It
 * does so when a car is selected, and at the start if one is loaded already.
 */
#include "game/racing/steering/TransformMoveCustomPerLevel.h"

#include "game/racing/steering/TransformMoveOnInput.h"
#include "game/racing/track_race/ReviveController.h"
#include "game/vehicles/CurrentVehicle.h"
#include "game/vehicles/car/RearWheelDrive.h"

using namespace engine;

void TransformMoveCustomPerLevel::OnStart() {
    // Set here too, since Apply does nothing as long as there is no vehicle to steer.
    ReviveController::RevivePlayerMaxX = moveRangeMinMax;
    NewCarCounterManager::SelectedCarEvent.Subscribe(this, &TransformMoveCustomPerLevel::SelectedCar);
    const auto* roster = NewCarCounterManager::Instance();
    // A car loaded before the subscription may have sent its event already.
    if (roster && roster->IsCarLoaded) Apply();
}

void TransformMoveCustomPerLevel::Apply() {
    const RearWheelDrive* vehicle = CurrentVehicle();
    auto* steering = vehicle ? vehicle->Get<TransformMoveOnInput>() : nullptr;
    if (!steering) return;
    ReviveController::RevivePlayerMaxX = moveRangeMinMax;  // the vehicle has set its own
    steering->moveRangeMinMax = moveRangeMinMax;
    steering->levelMoveSpeedFactor = moveSpeedFactor;
}

DESCRIBE(TransformMoveCustomPerLevel, Component) {
    FIELDS(moveRangeMinMax, moveSpeedFactor);
}
