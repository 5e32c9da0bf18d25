/*
 * Two set pieces that run once and then disable themselves: one scales a list of objects when
 * StartAnimation is called, the other frees and moves a prop once gameplay begins. A third
 * component is only registered.
 */
#include "engine/animation/ClipPlayer.h"
#include "game/core/flow/GameManager.h"
#include "game/level/set_pieces/FinishGreenFieldAnimation.h"
#include "game/level/set_pieces/HostageObject.h"
#include "game/level/set_pieces/TimeDebug.h"

using namespace engine;

void FinishGreenFieldAnimation::StartAnimation() {
    lerpFactor = 0;
    if (objectToEnableOnAnimStart) objectToEnableOnAnimStart->SetActive(true);
    if (objectToDisableOnAnimStart) objectToDisableOnAnimStart->SetActive(false);
    SetEnabled(true);
}

void FinishGreenFieldAnimation::OnUpdate() {
    // The step shrinks as the goal comes nearer. At speed 10 and 30 frames a second it is a third
    // of the rest, and 1 is passed on the 12th frame.
    lerpFactor = Lerp(lerpFactor, 1.01f, Clock::FrameTime() * speed);  // a little further, to get past 1
    // Both scale lists need an entry for every object present, as at() throws on a missing one.
    for (size_t i = 0; i < transToScale.size(); ++i)
        if (transToScale[i]) transToScale[i]->SetLocalScale(Lerp(scale0.at(i), scale1.at(i), lerpFactor));
    if (lerpFactor <= 1) return;
    if (objectToDisableOnAnimEnd) objectToDisableOnAnimEnd->SetActive(false);
    SetEnabled(false);
}

void HostageObject::OnUpdate() {
    // Until gameplay begins the component stays enabled and asks again each frame.
    if (!GameManager::inGameplay) return;
    if (unparent) Host()->SetParent(nullptr);
    if (rotate || translate) StartRoutine(TransformCor(), "TransformCor");
    auto* clips = Get<ClipPlayer>();
    if (stopAnimation && clips) clips->Stop();
    SetEnabled(false);
}

Routine HostageObject::TransformCor() {
    // Start and goal are taken once, so the glide is even and doesn't add up its own steps.
    const Vector3 from = Position(), to = from + targetDeltaPosition;
    const Quaternion turnedFrom = Rotation(), turnedTo = Quaternion::Euler(targetRotation);
    for (float share = 0; share < 1;) {
        // With lerpSpeed 2 the share grows by 2 a second and the glide takes half a second.
        share += Clock::FrameTime() * lerpSpeed;
        if (rotate) SetRotation(Blend(turnedFrom, turnedTo, share));
        if (translate) SetPosition(Lerp(from, to, share));
        co_await NextFrame();
    }
}

DESCRIBE(FinishGreenFieldAnimation, Component) {
    FIELDS(speed, transToScale, scale0, scale1, objectToEnableOnAnimStart, objectToDisableOnAnimStart,
           objectToDisableOnAnimEnd);
    OPERATIONS(StartAnimation);
}
DESCRIBE(HostageObject, Component) {
    FIELDS(unparent, rotate, targetRotation, translate, targetDeltaPosition, stopAnimation, lerpSpeed);
}
DESCRIBE(TimeDebug, Component) {}
