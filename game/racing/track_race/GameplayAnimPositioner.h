#pragma once
#include "engine/scene/Component.h"

/// Puts its object at a point of the road. Scenes and tools call it; nothing follows the road by itself.
class GameplayAnimPositioner : public engine::Component {
public:
    bool useGameplayStartTime = false;  ///< the share begins at the start of the race, not of the road
    float position = 0;                 ///< share of the road, 0..100
    engine::Vector3 addLocalPos;        ///< metres along the road's right, up and forward axes
    engine::Vector3 addLocalRot;        ///< degrees

    void UpdateTransform();
    void UpdateTransform(float position_0_100, float posX, float rotY);
};
