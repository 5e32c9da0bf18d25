#pragma once
#include "engine/physics/Wheel.h"

/// Drives the car of the sample scene: shows its wheels where the simulation has them and goes when told to.
class SampleCar : public engine::Component {
public:
    float torque = 400;  ///< newton metres for each wheel
    std::vector<engine::Ref<engine::Wheel>> wheels;
    std::vector<engine::Ref<engine::SceneObject>> discs;  ///< what is seen of each wheel

    void Go();
    void OnLateUpdate() override;
};
