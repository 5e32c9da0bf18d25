#pragma once
#include "engine/scene/Component.h"

/// Keeps a flier over the level's way: beyond the edge of the lane the wind brings him back.
class FlightLane : public engine::Component {
public:
    float halfWidth = 13;     ///< metres
    float acceleration = 70;  ///< metres per second squared
    float fastest = 7;        ///< metres per second on the way back

    void OnPhysicsStep() override;
};
