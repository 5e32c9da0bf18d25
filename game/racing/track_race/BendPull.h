#pragma once
#include "engine/scene/Component.h"

/// Carries the player's vehicle outwards in bends, the farther the faster it is; good tyres hold it, and so does
/// whoever steers in. Stands on the player's racer.
class BendPull : public engine::Component {
public:
    float pull = 0.13f;  ///< metres for each degree in a second, on the first tyres
    float farthest = 5;  ///< metres
    float quickness = 4;
    float loose = 1;  ///< times as far while no finger steers

    void OnUpdate() override;
};
