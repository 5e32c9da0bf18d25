/*
 * Waits for gameplay, then frees the prop, starts its glide and disables itself, so that this
 * happens once.
 */
#include "game/level/set_pieces/HostageObject.h"

#include "engine/animation/ClipPlayer.h"
#include "game/core/flow/GameManager.h"

using namespace engine;

void HostageObject::OnUpdate() {
    if (!GameManager::inGameplay) return;
    if (unparent) Host()->SetParent(nullptr);
    if (rotate || translate) StartRoutine(TransformCor(), "TransformCor");
    auto* clips = Get<ClipPlayer>();
    if (stopAnimation && clips) clips->Stop();
    SetEnabled(false);
}

Routine HostageObject::TransformCor() {
    const Vector3 from = Position(), to = from + targetDeltaPosition;
    // The turn ends at an absolute rotation, while the move is an offset from the present place.
    const Quaternion turnedFrom = Rotation(), turnedTo = Quaternion::Euler(targetRotation);
    for (float share = 0; share < 1;) {
        // Counted up before the pose is set, so the last pass reaches the end of the way.
        // lerpSpeed must be above 0 for the loop to end.
        share += Clock::FrameTime() * lerpSpeed;
        if (rotate) SetRotation(Blend(turnedFrom, turnedTo, share));
        if (translate) SetPosition(Lerp(from, to, share));
        co_await NextFrame();
    }
}

DESCRIBE(HostageObject, Component) {
    FIELDS(unparent, rotate, targetRotation, translate, targetDeltaPosition, stopAnimation, lerpSpeed);
}
