#pragma once
#include "engine/scene/Component.h"

namespace engine {
class Body;
}

/// Keeps a flier over the level's way: beyond the edge of the lane the wind brings him back. Within it he can follow
/// the finger. No trampoline carries on for long who does nothing.
class FlightLane : public engine::Component {
public:
    float halfWidth = 13;     ///< metres
    float acceleration = 70;  ///< metres per second squared
    float fastest = 7;        ///< metres per second on the way back

    engine::Ref<engine::SceneObject> goal;  ///< towards it the lane grows narrow: nobody passes it
    float goalHalfWidth = 5;                ///< metres
    float goalWay = 130;                    ///< metres before it
    float goalTop = 0;  ///< metres above it: the wind presses down who would pass over; 0: it doesn't

    float steering = 12;  ///< metres per second to the side that the finger is dragged to
    float bank = 55;      ///< degrees that he leans to that side

    engine::Vector3 diving;  ///< metres per second squared on top for who lets go after he has flown
    float pullUp = 0;        ///< share of a dive's speed that lifts him when he spreads his arms again
    float pullAhead = 0;     ///< and that carries him ahead
    float steepest = 5;      ///< metres per second of falling that are no dive yet
    float quickest = 34;     ///< metres per second ahead: so fast he gains no more

    float limpAfter = 5.5f;  ///< seconds of falling and bouncing without a finger, after which he loses his way
    float limpBrake = 14;    ///< metres per second squared

    void OnPhysicsStep() override;

private:
    void Steer(engine::Body& body);
    void Dive(engine::Body& body);
    void PullUp(engine::Body& body);
    void HoldBack(engine::Body& body) const;
    void HoldDown(engine::Body& body) const;
    float HalfWidthAt(float z) const;
    void BrakeWhoHangsLimp(engine::Body& body);

    bool isHeld = false, hasSteered = false;
    float untouched = 0;    ///< seconds
    float unturned = 0;     ///< metres per second of a dive that are no way ahead yet
    float fingerStart = 0;  ///< share of the screen's width; drawn along, so that turning back answers at once
};
