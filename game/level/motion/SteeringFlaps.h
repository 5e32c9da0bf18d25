#pragma once
#include "engine/scene/Component.h"

class RearWheelDrive;

/// Tilts a flap of the vehicle as it is steered.
class SteeringFlaps : public engine::Component {
public:
    float maxAngleXWhenTurnLeft = 75;  ///< degrees to either side

    void OnCreate() override;
    void OnUpdate() override;

private:
    engine::Ref<RearWheelDrive> rwd;
    engine::Quaternion q0, q1;  ///< steered to the left and to the right
};
