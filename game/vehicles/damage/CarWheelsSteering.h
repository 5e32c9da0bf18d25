#pragma once
#include "engine/scene/Component.h"

/// Steers a vehicle's wheels by itself after the take-off.
class CarWheelsSteering : public engine::Component {
public:
    bool EnableSteering = false;
};
