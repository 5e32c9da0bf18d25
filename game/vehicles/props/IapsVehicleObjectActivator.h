#pragma once
#include <vector>

#include "game/economy/roster/NewCarCounterManager.h"

/// Shows its object and others, and hides some, while a special vehicle of the roster is chosen.
class IapsVehicleObjectActivator : public engine::Component {
public:
    std::vector<engine::Ref<engine::SceneObject>> objectToActive, objectToDisable;

    void SelectedCar(const NewCarCounterManager::CarSettings& carSettings) { SetState(carSettings.ItsIAP()); }
    void SetState(bool state);

    void OnStart() override;
};
