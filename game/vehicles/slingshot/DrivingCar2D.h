#pragma once
#include "engine/scene/Component.h"

/// Lets a scene car drive to and fro until it is broken.
class DrivingCar2D : public engine::Component {
public:
    float range = 5;  ///< metres to either side of where it stands first
    float time = 5;   ///< seconds there and back

    void OnStart() override;
    void OnUpdate() override;

private:
    float middle = 0;
    float driven = 0;  ///< seconds
};
