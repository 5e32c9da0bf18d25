/*
 * Shows the icon at full scale while active; otherwise hides it and moves its scale toward zero at
 * 4 units a second.
 */
#include "game/core/ui/UIRadarTarget.h"

#include "engine/core/Clock.h"
#include "engine/ui/UiText.h"

using namespace engine;

void UIRadarTarget::State(bool active) {
    if (icon->IsActiveSelf() != active) icon->SetActive(active);
    icon->SetLocalScale(active ? scaleUp : MoveToward(icon->LocalScale(), Vector3::Zero, Clock::FrameTime() * 4));
}

DESCRIBE(UIRadarTarget, Component) {
    FIELDS(icon, text, scaleUp);
    OPERATIONS(State);
}
