#pragma once
#include "game/vehicles/triggers/VehicleFollower.h"

class RigidMoveOnInput;

/// A level's own width of the steering band, and its own downward force.
class RigidMoveCustomPerLevel : public VehicleFollower {
public:
    float moveRangeMinMax = 9;  ///< metres to either side
    bool useCustomConstantForce = false;
    engine::Vector3 customConstantForce{0, -11000, 0};  ///< newtons

    void SelectedCar(const NewCarCounterManager::CarSettings& settings) override;

    void OnDestroy() override;

private:
    engine::Ref<RigidMoveOnInput> steering;
    float ownRange = 0;  ///< of the vehicle
};
