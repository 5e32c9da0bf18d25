#pragma once
#include "engine/scene/Component.h"

/// Stretches a rope between two points. Its mesh lies along z: from -1 to 1, or from 0 to 1 with its pivot at the end.
class RopeBetweenTransforms : public engine::Component {
public:
    engine::Ref<engine::SceneObject> startPoint, endPoint;
    engine::Vector3 startPointOffset, endPointOffset;  ///< in each point's own space
    float ropeThickness = 0.05f;                       ///< metres
    float lengthMultiplier = 1;
    bool ropePivotInCenter = true;

    void OnLateUpdate() override;
};
