#pragma once
#include <vector>

#include "game/economy/roster/NewCarCounterManager.h"

/// Hides its object and others while a wide vehicle is chosen, and shows their replacements.
class DisableOnWideVehicles : public engine::Component {
public:
    std::vector<engine::Ref<engine::SceneObject>> toDisable, toEnable;

    void SelectedCar(const NewCarCounterManager::CarSettings& carSettings) { SetObject(carSettings.itsWideVehicle); }
    void SetObject(bool itsWide);

    void OnCreate() override;
};
