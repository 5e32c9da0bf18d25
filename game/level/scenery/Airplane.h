#pragma once
#include "engine/physics/Body.h"

/// A plane that is let go with the run: it turns to one attitude, flies at its speed and climbs away later.
class Airplane : public engine::Component {
public:
    bool activateOnInputUp = false;  ///< when the screen is released next
    float fixedVelocity = 0;         ///< metres per second, along its own down axis
    float lerpRotationSpeed = 4;     ///< degrees per second
    float lerpSpeedSpeed = 4;        ///< metres per second per second
    engine::Vector3 targetRotationEuler{-80, 0, 0}, flyUpRotation{-150, 0, 0};  ///< degrees
    float flyUpDelay = 25;                                                      ///< seconds; up to 1: never

    engine::Ref<engine::Body> rigid;
    engine::Quaternion targetRotation;
    bool waitForInputUp = false, lerpRotation = false, lerpSpeed = false;
    float currentFixedVelocity = 0;

    void OnStart() override;
    void OnUpdate() override;

private:
    void HandleGameplayStart();
    void FlyUp();
    void Turn();
    void Accelerate();
};
