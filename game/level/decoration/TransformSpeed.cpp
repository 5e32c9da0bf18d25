/*
 * Measures how far the target moved since the last frame, divides that by the frame's seconds and
 * logs the smoothed result in km/h.
 */
#include "game/level/decoration/TransformSpeed.h"

#include "engine/core/Clock.h"
#include "engine/ui/UiText.h"

using namespace engine;

void TransformSpeed::OnStart() {
    if (!target)
        Log::Error("Brak przypisanego obiektu do mierzenia prędkości!");
    else if (!speedText)
        Log::Error("Brak przypisanego UI Text do wyświetlania prędkości!");
    else
        lastPosition = target->Position();
}

void TransformSpeed::OnUpdate() {
    const float seconds = Clock::FrameTime();
    if (!target || seconds <= 0) return;  // a stopped game has no speed
    const float speed = Distance(target->Position(), lastPosition) / seconds;
    // The next frame measures from here, so this has to follow the distance above.
    lastPosition = target->Position();
    // With a factor of 0.1, a jump from 0 to 10 m/s reads 1 after one frame and 1.9 after two.
    smoothedSpeed = Lerp(smoothedSpeed, speed, smoothingFactor);
    Log::Error("Speed: " + std::to_string(RoundToInt(smoothedSpeed * 3.6f)) + " km/h");
}

DESCRIBE(TransformSpeed, Component) {
    FIELDS(target, speedText, smoothingFactor);
}
