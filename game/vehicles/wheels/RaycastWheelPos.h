#pragma once
#include "engine/scene/Component.h"

/// Keeps an object at a height above the ground under the place where it started.
class RaycastWheelPos : public engine::Component {
public:
    float distance = 1;  ///< metres
    float lerpSpeed = 16;

    void OnStart() override { raycastPos = Position(); }
    void OnUpdate() override;

private:
    engine::Vector3 raycastPos;
};
