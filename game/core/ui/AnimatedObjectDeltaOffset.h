#pragma once
#include <vector>

#include "engine/scene/Component.h"

class AnimatedObject;

/// Starts a row of tweens one after another.
class AnimatedObjectDeltaOffset : public engine::Component {
public:
    float deltaOffset = 0.1f;  ///< seconds
    std::vector<engine::Ref<AnimatedObject>> anims;

    void OnStart() override;
};
