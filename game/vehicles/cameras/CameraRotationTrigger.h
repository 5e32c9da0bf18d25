#pragma once
#include "engine/physics/Collider.h"

/// A volume in which the gameplay camera turns at another speed and sees the flight from another side.
class CameraRotationTrigger : public engine::Component {
public:
    bool changeSpeed = true;
    float rotationSpeed = 6;
    bool changeRotation = true;
    engine::Vector3 flyingAndLandingTargetRotationEuler{-60, 75, 0};  ///< degrees

    void OnStart() override;
    void OnTriggerEnter(engine::Collider& other) override;
    void OnTriggerExit(engine::Collider& other) override;

private:
    float defRotationSpeed = 0;  ///< the camera's own, kept meanwhile
    engine::Vector3 defFlyingAndLandingTargetRotationEuler;
    int triggerCount = 0;  ///< shapes of the vehicle inside
};
