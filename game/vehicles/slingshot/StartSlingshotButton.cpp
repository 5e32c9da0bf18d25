/*
 * Fades the hint's text and sprite together towards a target alpha and runs its update just while
 * a fade is under way.
 */
#include "game/vehicles/slingshot/StartSlingshotButton.h"

#include "engine/core/Clock.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/render/Text3D.h"

using namespace engine;

void StartSlingshotButton::OnStart() {
    textMesh = Below<Text3D>();
    spriteRenderer = Get<SpriteRenderer>();
    // Kept here because each fade overwrites targetAlpha, and EnableButton needs the first value
    // to come back to.
    startAlpha = targetAlpha;
    targetColor = Color::White;
    targetColor.a = startAlpha;
    SetColor();
    SetEnabled(false);
}

void StartSlingshotButton::SetColor() {
    if (spriteRenderer) spriteRenderer->color = targetColor;
    if (textMesh) textMesh->color = targetColor;
}

void StartSlingshotButton::FadeTo(float alpha) {
    targetAlpha = alpha;
    SetEnabled(true);
}

void StartSlingshotButton::OnUpdate() {
    targetColor.a = Lerp(targetColor.a, targetAlpha, Clock::FrameTime());
    // The steps shrink with the distance left, so the last hundredth is jumped to end the fade.
    if (std::fabs(targetAlpha - targetColor.a) < 0.01f) {
        targetColor.a = targetAlpha;
        SetEnabled(false);
    }
    SetColor();
}

DESCRIBE(StartSlingshotButton, Component) {
    FIELDS(targetAlpha);
    OPERATIONS(EnableButton, DisableButton);
}
