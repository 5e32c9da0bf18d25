/*
 * Moves the alpha and height of a marker at a steady rate toward one of two pairs of values,
 * chosen by whether the follower's target is in view.
 */
#include "game/delivery/garbage/UIFollowerVisibilityAnimator.h"

#include "engine/core/Clock.h"
#include "engine/math/Numbers.h"
#include "engine/ui/UiGroup.h"
#include "engine/ui/UiRect.h"
#include "game/delivery/garbage/UIWorldTargetFollower.h"

using namespace engine;

void UIFollowerVisibilityAnimator::OnUpdate() {
    if (!follower || !canvasGroup || !rectTransform) return;
    const bool isVisible = follower->IsTargetVisibleInCamera();
    targetAlpha = isVisible ? visibleAlpha : hiddenAlpha;
    targetHeight = isVisible ? visibleHeight : hiddenHeight;
    // Unscaled, so it does not depend on the speed of game time. At the default speeds alpha takes
    // about 0.08 seconds from 1 to 0.35, and height 7.5 seconds from 120 to 60.
    const float time = Clock::UnscaledFrameTime();
    canvasGroup->alpha = MoveToward(canvasGroup->alpha, targetAlpha, alphaAnimationSpeed * time);
    rectTransform->SetHeight(MoveToward(rectTransform->Height(), targetHeight, heightAnimationSpeed * time));
}

DESCRIBE(UIFollowerVisibilityAnimator, Component) {
    FIELDS(follower, canvasGroup, rectTransform, visibleAlpha, visibleHeight, hiddenAlpha, hiddenHeight,
           alphaAnimationSpeed, heightAnimationSpeed);
}
