/*
 * Swings the object about z by a two-second curve, scaled by a strength that follows the pointer
 * or, after EnableCrash, a fading jolt.
 */
#include "game/vehicles/dashboard/DashboardWunderHalvornBaum.h"

#include "engine/input/Input.h"

using namespace engine;

void DashboardWunderHalvornBaum::EnableCrash() {
    crashed = true;
    targetMagnitudeMultiplier = 400;
}

void DashboardWunderHalvornBaum::OnUpdate() {
    const float time = Clock::FrameTime();
    // After a crash the target sinks from 400 toward 10, while the strength below chases it at
    // four times the rate: the swing swells, then calms.
    if (crashed)
        targetMagnitudeMultiplier = Lerp(targetMagnitudeMultiplier, 10, time);
    else
        targetMagnitudeMultiplier = Input::Pointer().held ? inputDownMultiplier : inputUpMultiplier;
    currentMagnitudeMultiplier = Lerp(currentMagnitudeMultiplier, targetMagnitudeMultiplier, 4 * time);
    currentRotationEuler.z = rotationAnim.Evaluate(float(std::fmod(Clock::Time(), 2))) * currentMagnitudeMultiplier;
    SetRotation(Slerp(Rotation(), Quaternion::Euler(currentRotationEuler), 8 * time));
}

DESCRIBE(DashboardWunderHalvornBaum, Component) {
    FIELDS(rotationAnim, inputDownMultiplier, inputUpMultiplier);
    OPERATIONS(EnableCrash);
}
