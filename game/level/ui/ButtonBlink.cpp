/*
 * Flips its image between enabled and disabled whenever blinkInterval seconds of real time have
 * passed.
 */
#include "game/level/ui/ButtonBlink.h"

#include "engine/core/Clock.h"
#include "engine/ui/UiImage.h"

using namespace engine;

void ButtonBlink::OnStart() {
    nextBlinkTime = Clock::RealTime() + blinkInterval;
}

void ButtonBlink::OnUpdate() {
    const double now = Clock::RealTime();
    if (nextBlinkTime >= now) return;
    // Counted from now, so a long frame causes one flip and not several.
    nextBlinkTime = now + blinkInterval;
    if (auto* image = Get<UiImage>()) image->SetEnabled(!image->IsEnabled());
}

DESCRIBE(ButtonBlink, Component) {
    FIELDS(blinkInterval);
}
