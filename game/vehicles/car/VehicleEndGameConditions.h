#pragma once
#include "engine/physics/Body.h"

/// Ends the run when the vehicle on the same object has been slow for long, or has missed the goal and is far behind
/// it. Before the jump it may stand as long as the player doesn't press: he may go on.
class VehicleEndGameConditions : public engine::Component {
public:
    float minVelocityThreshold = 3;    ///< metres per second
    float minVelocityMaxDuration = 4;  ///< seconds
    float minVelocityTime = 0;         ///< seconds slow so far
    float maxWayPastGoal = 250;        ///< metres; a plane would fly on for ever
    float creep = 0;                   ///< metres per second; who rolls out more slowly soon stands
    float creepBrake = 7;              ///< metres per second squared
    float thrownRest = 0;              ///< seconds that a thrown dummy lies still before the run ends; 0: it goes on
    /// Metres per second; who is slower without boost brakes, and his dummy flies on. Before the goal he always does.
    float throwSpeed = 0;
    float lastLeap = 0;  ///< metres per second upwards: who starts to creep turns one more somersault
    /// Metres per second; who rolls more slowly without boost ends the run there and then, unless the goal is near.
    float leastRoll = 0;

    void CheckSpeed();
    void CheckRoll();
    void CheckPlace();
    void CheckThrown();

    void OnUpdate() override {
        CheckSpeed();
        CheckRoll();
        CheckPlace();
        CheckThrown();
    }
    void OnPhysicsStep() override;

private:
    void ThrowDummy(engine::Body& vehicle) const;
    void Leap(engine::Body& vehicle);

    bool hasDriven = false;  ///< since the player pressed
    bool hasLeapt = false;   ///< for the last time in this run
    float thrownTime = 0;    ///< seconds still so far
    float rollTime = 0;      ///< seconds below `leastRoll` so far
};
