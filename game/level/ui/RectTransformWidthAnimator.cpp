/*
 * Swings a width around the value found on enabling, turning round at either edge. Disabling
 * restores that value, so the next enabling measures the same middle.
 */
#include "game/level/ui/RectTransformWidthAnimator.h"

#include "engine/core/Clock.h"

using namespace engine;

void RectTransformWidthAnimator::OnEnable() {
    if (!rectTransform) rectTransform = Get<UiRect>();
    originalWidth = rectTransform->ExtraSize().x;
}

/// Or each showing would start from where the last one broke off, and the rectangle would grow.
void RectTransformWidthAnimator::OnDisable() {
    if (rectTransform) rectTransform->SetExtraSize({originalWidth, rectTransform->ExtraSize().y});
}

void RectTransformWidthAnimator::OnUpdate() {
    const Vector2 size = rectTransform->ExtraSize();
    const float widest = originalWidth * changePercent / 100;
    // A width of 200 at 5% swings by 10; speed 4 makes that 40 a second, or 0.25 s from middle to
    // edge. The clamp limits a long frame to a step of 4.
    const float step = widest * Clamp(Clock::UnscaledFrameTime(), 0.001f, 0.1f) * speed;
    const bool isOnTheWay = increasing ? size.x < originalWidth + widest : size.x > originalWidth - widest;
    if (isOnTheWay)
        rectTransform->SetExtraSize({size.x + (increasing ? step : -step), size.y});
    else
        increasing = !increasing;
}

DESCRIBE(RectTransformWidthAnimator, Component) {
    FIELDS(rectTransform, changePercent, speed);
}
