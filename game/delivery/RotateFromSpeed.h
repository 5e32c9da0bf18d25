#pragma once
#include "engine/scene/Component.h"

/// A propeller or the like, which spins with the speed.
class RotateFromSpeed : public engine::Component {
public:
    float angleSpeed = 0;  ///< degrees per frame
    engine::Vector3 axis1{0, 0, 1};
    float angleMultiplier = 0;  ///< 0: the speed as it is

    void SetSpeed(float speed) { angleSpeed = angleMultiplier != 0 ? speed * angleMultiplier : speed; }

    void OnUpdate() override { Host()->Turn(axis1 * angleSpeed); }
};

/// Marks parts that may turn with the steering.
class RotateFromSteer : public engine::Component {};
