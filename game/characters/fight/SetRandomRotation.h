#pragma once
#include "engine/scene/Component.h"

/// Turns its object at the start by whole degrees, about the chosen axes.
class SetRandomRotation : public engine::Component {
public:
    bool randomX = false, randomY = true, randomZ = false;
    int rangeMin = 0, rangeMax = 360;  ///< the most isn't reached

    void OnStart() override;
};
