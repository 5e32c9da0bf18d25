/*
 * Runs one fade at a time as a routine that sets the alpha frame by frame, or sets it at once for
 * a hard change.
 */
#include "game/core/picture/FadeController.h"

#include "engine/core/Clock.h"

using namespace engine;

void FadeController::OnCreate() {
    renderer = Get<Renderer>();
    SetAlpha(0);
}

void FadeController::SetAlpha(float alpha) {
    _currentAlpha = alpha;
    if (!renderer) return;
    ShaderValues values = renderer->GetValues();
    values.Set(alphaPropertyName, double(alphaPropertyMultiplier * alpha));
    renderer->SetValues(values);
    // Compares the alpha before the multiplier, so the threshold does not depend on the property's
    // scale.
    if (disableRendererWhenInvisible) renderer->SetEnabled(alpha > disableThreshold);
}

void FadeController::Fade(float target, bool hard) {
    // An older fade would go on writing its own alpha against the new one.
    StopRoutine(fadeRoutine);
    if (hard)
        SetAlpha(target);
    else
        fadeRoutine = StartRoutine(FadeTo(target));
}

Routine FadeController::FadeTo(float target) {
    // Begins at the present alpha, so a fade turned round midway does not jump, but still takes
    // the full `fadeTime`.
    const float start = _currentAlpha;
    float share = 0;
    while (share < 1) {
        share = fadeTime > 0 ? share + Clock::FrameTime() / fadeTime : 1;
        SetAlpha(Lerp(start, target, share));
        co_await NextFrame();
    }
}

DESCRIBE(FadeController, Component) {
    FIELDS(alphaPropertyName, alphaPropertyMultiplier, fadeTime, disableRendererWhenInvisible, disableThreshold);
    OPERATIONS(SetAlpha, RendererFadeIn, RendererFadeOut);
}
