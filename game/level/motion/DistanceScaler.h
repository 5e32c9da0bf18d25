#pragma once
#include "engine/scene/Component.h"

/// Scales its object by its distance to the rider.
class DistanceScaler : public engine::Component {
public:
    float baseScale = 0;  ///< next to the rider
    float maxScale = 0;   ///< as far away as the world's origin, and farther

    void OnUpdate() override;
};
