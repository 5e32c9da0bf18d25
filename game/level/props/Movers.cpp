/*
 * Moves and swings level objects by script, frame by frame, without forces. Each mover keeps its
 * own clock or position and writes the resulting pose to its object, so whatever else moves that
 * object is overwritten while the mover runs. Some first wait for the run, a touch, a trigger or a
 * flag. The steps are scaled by frame time, which keeps speeds independent of the frame rate.
 */
#include "engine/input/Input.h"
#include "engine/physics/Body.h"
#include "game/core/flow/GameManager.h"
#include "game/level/PlayerTests.h"
#include "game/level/props/MoveObject.h"
#include "game/level/props/ObstacleMove.h"
#include "game/level/props/SimpleMovers.h"

using namespace engine;

// Along a line, with the run

void MoveObject::OnStart() {
    currentPos = Position();
    waitingForGameplay = moveOnlyInGameplay || moveOnTrigger;
}

void MoveObject::OnUpdate() {
    if (IsWaiting()) return;
    Move();
    if (stopping) SlowDown();
}

// The order of the tests sets their rank: moveOnPlay holds the object back whatever the rest say,
// then forceDontWaitingForGameplay lets it go, and only then does the wait for the run count.
bool MoveObject::IsWaiting() {
    if (moveOnlyInGameplay && GameManager::inGameplay && !moveOnTrigger && (!moveOnTouchUp || Input::Pointer().up))
        waitingForGameplay = false;
    if (moveOnPlay) return true;
    if (forceDontWaitingForGameplay) return false;
    if (waitingForGameplay) return true;
    if (!GameManager::inGameplay) waitingForGameplay = true;  // from the next frame on
    return false;
}

void MoveObject::Move() {
    const float step = speed * Clock::FrameTime();
    // Without an end position the goal lies one moveVector ahead of the object, so it is never
    // reached for good. The vector gives the direction and also caps the step: at speed 10 and a
    // frame of 0.02 s the step is 0.2, but a vector 0.05 long allows just 0.05.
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
    // Takes off a share of what is left. With a factor of 2 and frames of 0.02 s that is 4% a
    // frame, so a vector of length 1 falls below 0.01 after 113 frames, about 2.3 s. The limit is
    // needed because the shrinking alone would not get to zero.
    moveVector = Lerp(moveVector, Vector3::Zero, Clock::FrameTime() * stoppingFactor);
    if (moveVector.Length() >= 0.01f) return;
    moveVector = {};
    SetEnabled(false);
}

void MoveObject::OnTriggerEnter(Collider& other) {
    // Clearing all three flags makes this happen once and also drops the wait for the run.
    if (moveOnTrigger && VehicleOf(other)) waitingForGameplay = moveOnlyInGameplay = moveOnTrigger = false;
}

void MoveObject2D::OnStart() {
    currentPos = Position();
    // The goal mirrors the start across x = 0: from x = 3 it goes to x = -3, with y and z kept.
    targetPos = {-currentPos.x, currentPos.y, currentPos.z};
}

void MoveObject2D::OnUpdate() {
    currentPos = MoveToward(currentPos, targetPos, speed * Clock::FrameTime());
    SetPosition(currentPos);
}

// To and fro

void ObstacleMove::OnStart() {
    if (auto* body = Get<Body>()) {
        body->useGravity = false;
        // Kinematic, so that gravity and hits don't work against the positions set each frame.
        body->kinematic = true;
    }
    startPos = Position();
    // Read once, so the goal stays put even if endPosTrans moves later. It must be set.
    endPos = endPosTrans->Position();
    currentTime = 0;
    isAnimating = true;
}

void ObstacleMove::OnUpdate() {
    if (!isAnimating) return;
    if (currentIntervalTime > 0) {
        currentIntervalTime -= Clock::FrameTime();
        return;
    }
    currentTime += Clock::FrameTime();
    if (currentTime > animationTime) {
        if (onShot) {
            isAnimating = false;
            Destroy(this);
        } else {
            // The clock restarts as the direction flips, so the object rests at the turning point.
            // With animationTime 2 and intervalTime 1 it travels 2 s, rests 1 s and travels back 2
            // s.
            currentTime = 0;
            goToStart = !goToStart;
            currentIntervalTime = intervalTime;
        }
    }
    // A time of 0 counts as finished, which avoids dividing by zero.
    progress = animationTime > 0 ? currentTime / animationTime : 1;
    const float share = curve.Evaluate(progress);
    SetPosition(goToStart ? Lerp(endPos, startPos, share) : Lerp(startPos, endPos, share));
}

void ObstacleRotate::OnUpdate() {
    animTime += Clock::FrameTime();
    // One full swing takes 2 / speed seconds. With angleDiff 30, speed 1 and no deltaStartTime it
    // stands at 30 degrees after 0.5 s and at -30 after 1.5 s. The angle is applied to defLocRot
    // afresh each time, so errors don't add up.
    const float angle = angleDiff * std::sin(Pi * (speed * animTime + deltaStartTime));
    Host()->SetLocalRotation(defLocRot * Quaternion::Euler(angle, 0, 0));
}

// Once

void TranslateScript::OnStart() {
    pos0 = Position();
    pos1 = pos0 + translateVector;
}

void TranslateScript::OnUpdate() {
    if (translateOnGameplay && !GameManager::inGameplay) return;
    // Once begun, the move goes on even if the run ends.
    translateOnGameplay = false;
    SetPosition(Lerp(pos0, pos1, translateFactor));
    // The speed is a share of the way per second: 0.5 takes 2 s, however long translateVector is.
    translateFactor += Clock::FrameTime() * speed;
    if (translateFactor > 1) SetEnabled(false);
}

void LocalPositionAnimation::OnUpdate() {
    if (!allow) return;
    currTime += Clock::FrameTime();
    // The share isn't capped at 1, so after the duration the curve's value beyond its end decides
    // where the object stays.
    const float share = duration > 0 ? currTime / duration : 1;
    Host()->SetLocalPosition(Lerp(startPos, endPos, curve.Evaluate(share)));
}

DESCRIBE(MoveObject, Component) {
    FIELDS(forceDontWaitingForGameplay, useEndPos, endPosVector, moveVector, speed, moveOnlyInGameplay, moveOnTouchUp,
           moveOnTrigger, moveOnPlay);
    OPERATIONS(Play, Stop);
}
DESCRIBE(MoveObject2D, Component) {
    FIELDS(speed);
}
DESCRIBE(ObstacleMove, Component) {
    FIELDS(endPosTrans, animationTime, intervalTime, curve, onShot);
}
DESCRIBE(ObstacleRotate, Component) {
    FIELDS(angleDiff, speed, deltaStartTime);
}
DESCRIBE(TranslateScript, Component) {
    FIELDS(translateVector, translateOnGameplay, speed);
}
DESCRIBE(LocalPositionAnimation, Component) {
    FIELDS(startOnEnable, startPos, endPos, duration, curve);
}
