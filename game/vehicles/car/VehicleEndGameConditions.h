#pragma once
#include "engine/scene/Component.h"

/// Ends the run when the vehicle on the same object has been slow for long, or has missed the goal and is far behind
/// it. At the start it may stand as it likes: it waits for the player.
class VehicleEndGameConditions : public engine::Component {
public:
    float minVelocityThreshold = 3;    ///< metres per second
    float minVelocityMaxDuration = 4;  ///< seconds
    float minVelocityTime = 0;         ///< seconds slow so far
    float maxWayPastGoal = 250;        ///< metres; a plane would fly on for ever

    void CheckSpeed();
    void CheckPlace();

    void OnUpdate() override {
        CheckSpeed();
        CheckPlace();
    }

private:
    bool hasDriven = false;  ///< in this run
};
