/*
 * Reveals a hint image a single time: the first request wakes the object and starts a routine that
 * waits, fades in, holds, fades out and switches the object off again.
 */
#include "game/core/ui/ArrowsTutorial.h"

#include "engine/core/Clock.h"
#include "engine/ui/UiGraphic.h"

using namespace engine;

void ArrowsTutorial::OnCreate() {
    image = Get<UiGraphic>();
    // The authored colour is kept because Fade scales its alpha; an alpha of 0.8 fades between 0
    // and 0.8.
    color = image->color;
    image->color = color.WithAlpha(0);
    Host()->SetActive(false);
}

void ArrowsTutorial::ShowArrowsAnim() {
    if (std::exchange(wasShown, true)) return;
    Host()->SetActive(true);
    StartRoutine(Play());
}

Routine ArrowsTutorial::Play() {
    co_await RealSeconds(1.33);
    for (float alphaFactor = 0; alphaFactor < 1;) {
        // At 4 per second a full fade lasts a quarter of a second.
        alphaFactor = std::min(1.0f, alphaFactor + Clock::UnscaledFrameTime() * 4);
        Fade(alphaFactor);
        co_await NextFrame();
    }
    co_await RealSeconds(2.33);
    for (float alphaFactor = 1; alphaFactor > 0;) {
        alphaFactor = std::max(0.0f, alphaFactor - Clock::UnscaledFrameTime() * 4);
        Fade(alphaFactor);
        co_await NextFrame();
    }
    Host()->SetActive(false);
}

void ArrowsTutorial::Fade(float alphaFactor) const {
    image->color = color.WithAlpha(color.a * alphaFactor);
}

DESCRIBE(ArrowsTutorial, Component) {
    OPERATIONS(ShowArrowsAnim);
}
