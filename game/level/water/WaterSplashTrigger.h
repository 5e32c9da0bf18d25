#pragma once
#include "engine/scene/Component.h"

/// Splashes each time its object dips into the water; in high quality only.
class WaterSplashTrigger : public engine::Component {
public:
    float waterPositionY = 0;  ///< of the surface, in the world

    bool hasPlayed = false;

    void OnUpdate() override;
};
