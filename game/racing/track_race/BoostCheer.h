#pragma once
#include <vector>

#include "engine/scene/Component.h"
#include "game/core/ui/AnimatedObject.h"

/// Cheers whenever the player's racer is shot forward: by arrows on the road or at the end of a drift.
class BoostCheer : public engine::Component {
public:
    std::vector<engine::Ref<AnimatedObject>> words;  ///< start anew each time
    float leap = 0.15f;                              ///< share of its usual speed that the racer gains at once
    float jolt = 0.3f;                               ///< of the picture, 0..1

    void OnUpdate() override;

private:
    float before = 0;  ///< speed in the last frame
};
