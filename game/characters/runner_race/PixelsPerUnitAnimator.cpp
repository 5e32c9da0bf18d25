/*
 * Drives border and colour from one strength, on unscaled time, so the pulse ignores the game's
 * time scale.
 */
#include "game/characters/runner_race/PixelsPerUnitAnimator.h"

using namespace engine;

void PixelsPerUnitAnimator::OnCreate() {
    img = Get<UiImage>();
    if (!img) return SetEnabled(false);
    c1 = img->color;
    c0 = c1.WithAlpha(0.4f);
}

void PixelsPerUnitAnimator::OnUpdate() {
    time += Clock::UnscaledFrameTime() * speed;
    // Strength falls from 1 to 0 at half a unit of time and is back at 1 after a whole one.
    const float strength = Clamp01(1 - std::sin(Pi * PingPong(time, 1)));
    img->pixelsPerUnitFactor = Lerp(minValue, maxValue, strength);
    img->color = Lerp(c0, c1, strength);
}

DESCRIBE(PixelsPerUnitAnimator, Component) {
    FIELDS(speed, minValue, maxValue);
}
