/*
 * Moves an object by a step each frame once `IsWaiting` lets it. The settings decide what ends the
 * wait: a run, a release of the pointer, the vehicle's entry or a call of `Play`. Reaching the end
 * point or slowing to a stop disables the component.
 */
#include "game/level/motion/MoveObject.h"

#include "engine/input/Input.h"
#include "game/core/flow/GameManager.h"
#include "game/level/PlayerTests.h"

using namespace engine;

void MoveObject::OnStart() {
    currentPos = Position();
    waitingForGameplay = moveOnlyInGameplay || moveOnTrigger;
}

void MoveObject::OnUpdate() {
    if (IsWaiting()) return;
    Move();
    if (stopping) SlowDown();
}

bool MoveObject::IsWaiting() {
    if (moveOnlyInGameplay && GameManager::inGameplay && !moveOnTrigger && (!moveOnTouchUp || Input::Pointer().up))
        waitingForGameplay = false;
    // Tested before `forceDontWaitingForGameplay`, so even a forced object waits for `Play`.
    if (moveOnPlay) return true;
    if (forceDontWaitingForGameplay) return false;
    if (waitingForGameplay) return true;
    if (!GameManager::inGameplay) waitingForGameplay = true;  // from the next frame on
    return false;
}

void MoveObject::Move() {
    const float step = speed * Clock::FrameTime();
    // Without an end point the goal moves along with the object, always one `moveVector` ahead.
    currentPos = MoveToward(currentPos, useEndPos ? endPosVector : currentPos + moveVector, step);
    if (useEndPos && Distance(currentPos, endPosVector) < 0.01f) {
        currentPos = endPosVector;
        SetEnabled(false);
    }
    SetPosition(currentPos);
}

void MoveObject::Stop(float factor) {
    stoppingFactor = factor;
    stopping = true;
}

void MoveObject::SlowDown() {
    // The object slows down just when the vector is shorter than the step. At a speed of 5 and
    // frames of 0.02 seconds the step is 0.1, so a vector of length 1 must first shrink below
    // that.
    moveVector = Lerp(moveVector, Vector3::Zero, Clock::FrameTime() * stoppingFactor);
    if (moveVector.Length() >= 0.01f) return;
    moveVector = {};
    SetEnabled(false);
}

void MoveObject::OnTriggerEnter(Collider& other) {
    // With `moveOnTrigger` cleared, later entries change nothing, and the start no longer depends
    // on a run.
    if (moveOnTrigger && VehicleOf(other)) waitingForGameplay = moveOnlyInGameplay = moveOnTrigger = false;
}

DESCRIBE(MoveObject, Component) {
    FIELDS(forceDontWaitingForGameplay, useEndPos, endPosVector, moveVector, speed, moveOnlyInGameplay, moveOnTouchUp,
           moveOnTrigger, moveOnPlay);
    OPERATIONS(Play, Stop);
}
