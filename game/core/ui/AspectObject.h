#pragma once
#include "engine/scene/Component.h"

/// Fits its size to the shape of the screen.
class AspectObject : public engine::Component {
public:
    engine::Vector3 scaleMultiplier{1, 1, 1};
    float minScale = 0, maxScale = 1;

    void OnUpdate() override;

private:
    engine::Vector2 lastScreen;
};
