#pragma once
#include "engine/scene/Component.h"

/// Ends the run when the vehicle on the same object has been slow for long. At the start it may stand as it likes:
/// it waits for the player.
class VehicleEndGameConditions : public engine::Component {
public:
    float minVelocityThreshold = 3;    ///< metres per second
    float minVelocityMaxDuration = 4;  ///< seconds
    float minVelocityTime = 0;         ///< seconds slow so far

    void CheckSpeed();

    void OnUpdate() override { CheckSpeed(); }

private:
    bool hasDriven = false;  ///< in this run
};
