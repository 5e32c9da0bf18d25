#pragma once
#include "engine/math/Curve.h"
#include "engine/scene/Component.h"

/// An obstacle that goes to and fro between its place and another one.
class ObstacleMove : public engine::Component {
public:
    engine::Ref<engine::SceneObject> endPosTrans;
    float animationTime = 1;  ///< seconds for one way
    float intervalTime = 0;   ///< rest at each end
    engine::Curve curve = engine::Curve::EaseInOut(0, 0, 1, 1);
    bool onShot = false;  ///< one way only

    engine::Vector3 startPos, endPos;
    bool isAnimating = false, goToStart = false;
    float currentTime = 0, currentIntervalTime = 0, progress = 0;

    float AnimationTime() const { return animationTime; }

    void OnStart() override;
    void OnUpdate() override;
};
