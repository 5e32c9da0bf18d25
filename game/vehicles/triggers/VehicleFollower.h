#pragma once
#include "game/economy/roster/NewCarCounterManager.h"

/// Base of level components that act on the player's vehicle: told of each one that is selected, at once when one is
/// loaded already. Who overrides the callbacks calls them from its own.
class VehicleFollower : public engine::Component {
public:
    engine::Ref<RearWheelDrive> rwd;

    virtual void SelectedCar(const NewCarCounterManager::CarSettings& settings);

    void OnStart() override;
};
