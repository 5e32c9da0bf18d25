#pragma once
#include "engine/scene/Component.h"

class UIWorldTargetFollower;
namespace engine {
class UiGroup;
class UiRect;
}  // namespace engine

/// Makes a marker small and pale while its point is out of view.
class UIFollowerVisibilityAnimator : public engine::Component {
public:
    engine::Ref<UIWorldTargetFollower> follower;
    engine::Ref<engine::UiGroup> canvasGroup;
    engine::Ref<engine::UiRect> rectTransform;
    float visibleAlpha = 1, visibleHeight = 120;  ///< height in canvas units
    float hiddenAlpha = 0.35f, hiddenHeight = 60;
    float alphaAnimationSpeed = 8, heightAnimationSpeed = 8;  ///< alpha and units per second

    float targetAlpha = 0, targetHeight = 0;

    void OnUpdate() override;
};
