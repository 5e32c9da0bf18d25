#pragma once
#include <vector>

#include "engine/scene/Component.h"

/// Turns the wheels of a vehicle without simulated ones by the way that it covers.
class WheelRotate : public engine::Component {
public:
    using Objects = std::vector<engine::Ref<engine::SceneObject>>;

    engine::Vector3 rotateAxis{1, 0, 0};  ///< in the wheel's own axes, like the other one
    float radius = 0.363f;                ///< metres
    float rotateSpeed = 100;
    Objects wheels;           ///< the first is turned, the others copy it
    bool useTurning = false;  ///< the front wheels steer with sideways motion
    engine::Vector3 turiningAxis{0, 1, 0};
    float turningSpeed = 250;
    Objects frontWheels;  ///< the first is turned, the others copy it

    void OnGameplayStop() { useTurning = false; }

    void OnStart() override;
    void OnUpdate() override;

private:
    engine::Vector3 lastPosition;
};
