/*
 * Swings the host from its present angles to random ones, then draws the next target and duration
 * as soon as the time is up.
 */
#include "game/level/animation/ShakeAnimation.h"

#include "engine/math/Random.h"

using namespace engine;

void ShakeAnimation::OnUpdate() {
    // Both start at 0, so the first frame begins a swing; past this line duration is above zero
    // and can divide.
    if (time >= duration) return StartSwing();
    time += Clock::FrameTime();
    Host()->SetLocalAngles(Lerp(prevAngles, noiseAngles, time / duration));
}

void ShakeAnimation::StartSwing() {
    Random& random = Random::Shared();
    duration = random.Value() * maxDuration;
    for (int axis = 0; axis < 3; ++axis) noiseAngles[axis] = random.Value() * angleNoiseFactor;
    prevAngles = Host()->LocalAngles();
    time = 0;
}

DESCRIBE(ShakeAnimation, Component) {
    FIELDS(maxDuration, angleNoiseFactor);
}
