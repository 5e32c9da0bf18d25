#pragma once
#include "engine/math/Curve.h"
#include "engine/scene/Component.h"

namespace engine {
class UiGroup;
}

/// A shadow that follows its target sideways and changes size and strength with the target's height.
class AnimatedShadow : public engine::Component {
public:
    engine::Ref<engine::SceneObject> targetTrans;
    float bottomScaleFactor = 0.5f, upperScaleFactor = 2;
    engine::Curve bottomAlphaCurve = engine::Curve::Linear(0, 0, 1, 1);  ///< up to the height at the start
    engine::Curve upperAlphaCurve = engine::Curve::Linear(0, 1, 1, 0);   ///< above it

    void OnStart() override;
    void OnUpdate() override;

private:
    engine::Ref<engine::UiGroup> canvasGroup;
    engine::Vector3 defaultPosition, defaultScale;
    float maxDist = 0, shift = 0;
};
