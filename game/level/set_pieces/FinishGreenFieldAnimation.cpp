/*
 * StartAnimation rewinds the factor and enables the component; OnUpdate scales the objects until
 * the factor passes 1, then disables it again.
 */
#include "game/level/set_pieces/FinishGreenFieldAnimation.h"

using namespace engine;

void FinishGreenFieldAnimation::StartAnimation() {
    lerpFactor = 0;
    if (objectToEnableOnAnimStart) objectToEnableOnAnimStart->SetActive(true);
    if (objectToDisableOnAnimStart) objectToDisableOnAnimStart->SetActive(false);
    SetEnabled(true);
}

void FinishGreenFieldAnimation::OnUpdate() {
    // Covers a share of what is left: at speed 10 and 60 frames a second a sixth each time, so 1
    // is passed after 26 frames.
    lerpFactor = Lerp(lerpFactor, 1.01f, Clock::FrameTime() * speed);  // a little further, to get past 1
    for (size_t i = 0; i < transToScale.size(); ++i)
        if (transToScale[i]) transToScale[i]->SetLocalScale(Lerp(scale0.at(i), scale1.at(i), lerpFactor));
    if (lerpFactor <= 1) return;
    if (objectToDisableOnAnimEnd) objectToDisableOnAnimEnd->SetActive(false);
    SetEnabled(false);
}

DESCRIBE(FinishGreenFieldAnimation, Component) {
    FIELDS(speed, transToScale, scale0, scale1, objectToEnableOnAnimStart, objectToDisableOnAnimStart,
           objectToDisableOnAnimEnd);
    OPERATIONS(StartAnimation);
}
