#pragma once
#include "game/core/flow/SceneSingleton.h"

/// The speed gauge of a run.
class Speedometer : public Utils::SceneSingleton<Speedometer> {
public:
    float currentSpeed = 0;  ///< in the unit shown

    void SetSpeed(float speed) { currentSpeed = speed; }
    void SetJumpSpeed(float speed) { (void)speed; }
    void SetLandingDistance(float meters) { (void)meters; }
    void SetFinalDistance(float meters) { (void)meters; }
};
