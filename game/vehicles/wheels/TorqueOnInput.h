#pragma once
#include <vector>

#include "engine/physics/Body.h"

/// Drives a vehicle built from separate wheel bodies while the screen is held.
class TorqueOnInput : public engine::Component {
public:
    bool canUse = false;
    float forwardForce = 1;                ///< m/s²
    float wheelMaxAngularVelocity = 14;    ///< radians per second
    engine::Vector3 addTorque{125, 0, 0};  ///< along each wheel's own axes
    std::vector<engine::Ref<engine::Body>> wheels;
    float wheelsZeroTreshold = 0.15f;                     ///< metres that a wheel may drift off its axle
    std::vector<engine::Ref<engine::Body>> wheelsZeroXZ;  ///< kept on their axle
    bool useCustomForce = false;                          ///< else the torque is an acceleration
    engine::ForceMode customForce = engine::ForceMode::Force;

    void SetWheelsMaxAngularVelocity(float maxAngularVelocity);

    void OnCreate() override;
    void OnUpdate() override;

private:
    void LimitSpin();
    void KeepOnAxle(engine::Body& wheel) const;

    engine::Ref<engine::Body> bodyRigid;
};
