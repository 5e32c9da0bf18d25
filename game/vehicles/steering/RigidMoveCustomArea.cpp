/*
 * Blends the steering's range and speed multiplier from their values at the start marker to the
 * set end values as the vehicle moves along z. Selecting a car makes the area ready, passing the
 * start begins the change, and passing the end fixes the final values and disables the area.
 */
#include "game/vehicles/steering/RigidMoveCustomArea.h"

#include "game/vehicles/ShareOf.h"
#include "game/vehicles/car/RearWheelDrive.h"
#include "game/vehicles/steering/RigidMoveOnInput.h"

using namespace engine;

void RigidMoveCustomArea::OnStart() {
    IsActive = false;
    VehicleFollower::OnStart();
}

void RigidMoveCustomArea::OnDestroy() {
    // The flag is shared by all areas, so one that isn't changing must not clear it for another.
    if (isRangeChanging) IsActive = false;
}

void RigidMoveCustomArea::SelectedCar(const NewCarCounterManager::CarSettings& settings) {
    VehicleFollower::SelectedCar(settings);
    rmoi = rwd ? rwd->Get<RigidMoveOnInput>() : nullptr;
    isReady = rmoi && startRangeArea && endRangeArea;
    SetEnabled(isReady);
}

void RigidMoveCustomArea::OnUpdate() {
    if (!isReady || !rmoi) return;
    const float z = rwd->Position().z;
    if (!isRangeChanging && z >= startRangeArea->Position().z) StartChangeRange();
    if (isRangeChanging) ChangeRange(z);
}

void RigidMoveCustomArea::StartChangeRange() {
    // Taken on entry and not earlier, so the blend starts from whatever an area before this one
    // has left.
    defaultMoveRangeMinMax = rmoi->moveRangeMinMax;
    defaultSpeedMultiplier = rmoi->globalMoveSpeedMultiplier;
    isRangeChanging = true;
    IsActive = true;
}

void RigidMoveCustomArea::ChangeRange(float z) {
    const float start = startRangeArea->Position().z, end = endRangeArea->Position().z;
    // A long frame may jump past the end, so the exact end values are set there.
    if (z > end) return EndChangeRange();
    // From 100 to 200, a vehicle at 150 is halfway: a range of 5 that ends at 9 is then 7.
    rangeChangingFactor = ShareOf(z - start, end - start, rangeChangingFactor);
    rmoi->moveRangeMinMax = Lerp(defaultMoveRangeMinMax, endMoveRangeMinMax, rangeChangingFactor);
    rmoi->globalMoveSpeedMultiplier = Lerp(defaultSpeedMultiplier, endSpeedMultiplier, rangeChangingFactor);
}

void RigidMoveCustomArea::EndChangeRange() {
    rmoi->moveRangeMinMax = endMoveRangeMinMax;
    rmoi->globalMoveSpeedMultiplier = endSpeedMultiplier;
    isRangeChanging = isReady = false;
    IsActive = false;
    SetEnabled(false);
}

DESCRIBE(RigidMoveCustomArea, Component) {
    FIELDS(endMoveRangeMinMax, endSpeedMultiplier, startRangeArea, endRangeArea);
}
