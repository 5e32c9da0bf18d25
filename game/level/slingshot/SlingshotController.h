#pragma once
#include <vector>

#include "game/core/flow/SceneSingleton.h"
#include "game/vehicles/car_2d/CarSlingshotController.h"

/// The sling that launches the 2D cars one after the other.
class SlingshotController : public Utils::SceneSingleton<SlingshotController> {
public:
    std::vector<engine::Ref<CarSlingshotController>> cars;  ///< in shooting order
    int currentCarIndex = 0;
    bool blockInput = false;

    CarSlingshotController* CurrentCar() const {
        return cars.empty() ? nullptr : cars[std::min(currentCarIndex, int(cars.size()) - 1)].Get();
    }
};
