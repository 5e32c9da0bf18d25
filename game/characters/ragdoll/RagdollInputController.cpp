/*
 * Turns a limb toward a target rotation in physics steps while the pointer is held, for a limited
 * time per hold, and then gives it back to its joint. Each change of the hold restarts the timer
 * and switches the limb between free and normal.
 */
#include "game/characters/ragdoll/RagdollInputController.h"

#include "engine/input/Input.h"
#include "game/core/flow/GameManager.h"

using namespace engine;

void RagdollInputController::OnCreate() {
    rigid = Get<Body>();
    joint = Get<CharacterJoint>();
    myRigidInterpolation = rigid->interpolation;
}

void RagdollInputController::OnPhysicsStep() {
    if (!GameManager::inGameplay) return;
    const bool isHeld = Input::Pointer().held;
    if (std::exchange(wasHeld, isHeld) != isHeld) {
        animTimeCursor = 0;
        SetFree(isHeld);
    } else if (isHeld && animTimeCursor < animDurationTime) {
        animTimeCursor += Clock::StepTime();
        // With 0.75 s and steps of 0.02 s the 38th addition gives 0.76 and ends the bend. The
        // cursor then equals the limit, so this branch stays shut until a new hold sets it to 0.
        if (animTimeCursor > animDurationTime) {
            animTimeCursor = animDurationTime;
            return SetFree(false);
        }
        const Quaternion target = Quaternion::Euler(inputTargetRotation);
        // A step of 0.02 s covers 0.02 * 14 = 0.28 of the remaining way, so the turn starts fast
        // and slows down.
        Host()->SetLocalRotation(Blend(Host()->LocalRotation(), target, Clock::StepTime() * lerpSpeedFactor));
    }
}

void RagdollInputController::SetFree(bool free) {
    rigid->interpolation = free ? Interpolation::None : myRigidInterpolation;
    if (joint) joint->projection = !free;
}

DESCRIBE(RagdollInputController, Component) {
    FIELDS(inputTargetRotation, animDurationTime, lerpSpeedFactor);
}
