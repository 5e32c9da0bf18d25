/*
 * Places a line at the landing height and depth, centred on x 0, and lets ScaleUpCor widen it from
 * nothing. Only the x scale grows; the blend runs in unscaled time, so slow motion doesn't delay
 * it.
 */
#include "game/level/goals/Marker.h"

using namespace engine;

static constexpr float TrackWidth = 1000;

void Marker::Show(const Vector3& landingPos, bool isRamp) {
    ramp = isRamp;
    scale1 = Host()->LocalScale();
    if (!ramp) scale1.x = TrackWidth;
    SetPosition({0, landingPos.y, landingPos.z});
    Host()->SetActive(true);
    StartRoutine(ScaleUpCor(), "ScaleUpCor");
}

Routine Marker::ScaleUpCor() {
    const Vector3 start(0, scale1.y, scale1.z);
    if (!ramp) speed *= 0.1f;
    float factor = 0;
    while (factor < 1) {
        factor += Clock::UnscaledFrameTime() * speed;
        Host()->SetLocalScale(Lerp(start, scale1, factor));
        co_await NextFrame();
    }
}

DESCRIBE(Marker, Component) {
    FIELDS(speed);
}
