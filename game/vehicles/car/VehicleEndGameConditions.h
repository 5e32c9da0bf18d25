#pragma once
#include "engine/scene/Component.h"

/// Ends the run when the vehicle on the same object has been slow for long. Before the jump it may stand as long as the
/// player doesn't press: he may go on.
class VehicleEndGameConditions : public engine::Component {
public:
    float minVelocityThreshold = 3;    ///< metres per second
    float minVelocityMaxDuration = 4;  ///< seconds
    float minVelocityTime = 0;         ///< seconds slow so far

    void CheckSpeed();

    void OnUpdate() override { CheckSpeed(); }
};
