/*
 * Moves an object along a curve that repeats every curveDuration seconds, once for rotation and
 * once for scale. Each motion stores the starting pose at creation and computes every frame's pose
 * from it, so errors don't add up and Reset can restore it. Time comes from the shared game clock
 * or from a counter that restarts on enabling.
 */
#include "game/core/ui/ButtonMotions.h"

#include "engine/core/Clock.h"

using namespace engine;

void RotateButton::OnCreate() {
    defaultRotation = Host()->LocalRotation();
}

void RotateButton::Enable() {
    counter = 0;
    SetEnabled(true);
}

void RotateButton::Disable() {
    SetEnabled(false);
}

void RotateButton::Reset() {
    Disable();
    Host()->SetLocalRotation(defaultRotation);
}

void RotateButton::OnUpdate() {
    const bool usesOwnTime = useIndependentTime || playOnce;
    // A single play counts game time even if useIndependentTime is set.
    if (usesOwnTime) counter += (playOnce ? Clock::FrameTime() : Clock::UnscaledFrameTime()) * speed;
    const double time = usesOwnTime ? counter : Clock::Time() * speed;
    // With an offset of 0.5, a time of 3.5 and a duration of 1.5, the curve is read at 4 mod 1.5 =
    // 1.
    const float at = float(std::fmod(deltaStartTime + time, curveDuration));
    Vector3 angles = defaultRotation.Angles();
    // The curve replaces the starting z angle; x and y keep theirs.
    angles.z = angleZ.Evaluate(at) * curveMultiplier * float(rotateDirection());
    Host()->SetLocalAngles(angles);
    if (playOnce && counter >= curveDuration) Disable();
}

DESCRIBE(RotateButton, Component) {
    FIELDS(curveMultiplier, angleZ, curveDuration, deltaStartTime, speed, useIndependentTime, playOnce, flipRotation);
    OPERATIONS(Enable, Disable, Reset, SwitchRotateDirection);
}

void ScaleButton::OnCreate() {
    defaultScale = Host()->LocalScale();
}

void ScaleButton::Enable() {
    Restart();
    SetEnabled(true);
}

void ScaleButton::Disable() {
    SetEnabled(false);
}

void ScaleButton::Reset() {
    Disable();
    Host()->SetLocalScale(defaultScale);
}

void ScaleButton::PlayOnce() {
    // The flag stays set, so later Enable calls also play once.
    playOnce = true;
    Enable();
}

void ScaleButton::Restart() {
    counter = 0;
    startTime = Clock::Time();
}

void ScaleButton::OnUpdate() {
    if (playOnce && Clock::Time() - startTime > curveDuration) return Disable();
    if (useIndependentTime) counter += Clock::UnscaledFrameTime() * timeScaleFactor;
    const double time = useIndependentTime ? counter : Clock::Time() * timeScaleFactor;
    Host()->SetLocalScale(defaultScale * animCurve.Evaluate(float(std::fmod(deltaStartTime + time, curveDuration))));
}

DESCRIBE(ScaleButton, Component) {
    FIELDS(animCurve, curveDuration, deltaStartTime, useIndependentTime, timeScaleFactor, playOnce);
    OPERATIONS(Enable, Disable, Reset, PlayOnce);
}
