#pragma once
#include "engine/scene/Component.h"

namespace engine {
class Body;
}

/// Keeps a flier over the level's way: beyond the edge of the lane the wind brings him back. Within it he can follow
/// the finger.
class FlightLane : public engine::Component {
public:
    float halfWidth = 13;     ///< metres
    float acceleration = 70;  ///< metres per second squared
    float fastest = 7;        ///< metres per second on the way back

    float steering = 12;  ///< metres per second to the side that the finger is dragged to

    void OnPhysicsStep() override;

private:
    void Steer(engine::Body& body);
    void HoldBack(engine::Body& body) const;

    bool isHeld = false, hasSteered = false;
    float fingerStart = 0;  ///< share of the screen's width; drawn along, so that turning back answers at once
};
