#pragma once
#include "engine/scene/Component.h"

class RagdollController;
class RearWheelDrive;

/// Steers the rider's car down the ramp, and him once he flies out of it, to the side that the finger is drawn to.
/// The other steering ends with the jump, with which his fall begins. A doll, which would fly as stiffly as it stood,
/// turns over when it is thrown. Who only slides on slowly is soon at rest.
class RiderSteering : public engine::Component {
public:
    float range = 3.1f;        ///< metres from the middle
    float rampRange = 0.8f;    ///< the same while he rides: the ramp is narrow
    float reach = 0.25f;       ///< of the screen's width for the whole range
    float follow = 8;          ///< share of the way per second
    float fastest = 14;        ///< metres per second
    float acceleration = 150;  ///< metres per second squared
    float thrownFree = 0;      ///< seconds after the throw: steered sooner, he would be held back by his car
    float somersault = 4;      ///< radians per second that a doll turns forwards
    float creep = 0;           ///< metres per second: whoever slides on level ground more slowly is stopped
    float creepBrake = 9;      ///< metres per second squared
    float lastHop = 0;         ///< metres per second up: whoever has become slow hops once more and lies where he lands
    float idleBrake = 0;       ///< metres per second squared: for whoever has not been touched since he was thrown

    void OnPhysicsStep() override;

private:
    void ReadFinger();
    void TurnDollOver(const RagdollController* rider);
    bool StopsCreeping(RagdollController* rider);
    bool HopsToRest(RagdollController* rider);
    static bool LiesStill(const RearWheelDrive& vehicle);
    bool Dawdles(const RagdollController& rider);
    bool RollsOn(RagdollController* rider);
    void BrakeIdle(RagdollController* rider);
    void LeaveBehind(const RearWheelDrive& vehicle);

    float target = 0;  ///< metres from the middle
    float pressX = 0, pressTarget = 0;
    bool wasHeld = false;
    bool steers = false;      ///< the finger has moved since it was put down
    bool hasSteered = false;  ///< in this run
    bool wasThrown = false;
    float creepTime = 0;         ///< seconds that he has slid slowly
    float hopTime = 0;           ///< seconds since his last hop began; 0: not yet
    float fallSpeed = 0;         ///< metres per second up, a step ago
    bool hasLanded = false;      ///< from that hop
    engine::Vector3 leftAt;      ///< where he was when he last got on
    float leftTime = 0;          ///< seconds since then
    bool rollsOn = false;        ///< what he bought has kept up his speed
    float thrownTime = 0;        ///< seconds since he was thrown
    float stuckTime = 0;         ///< seconds that something has held him up
    float idleTime = 0;          ///< seconds since he was thrown; below 0: the player has touched the screen
    float emptyTime = 0;         ///< seconds that the vehicle has been empty
    bool hadSlowMotion = false;  ///< before that
};
