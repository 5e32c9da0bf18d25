/*
 * Moves an obstacle between two places by the clock, with a curve for the easing and a rest at
 * each end. `OnStart` reads both places once, so moving `endPosTrans` later changes nothing.
 */
#include "game/level/motion/ObstacleMove.h"

#include "engine/physics/Body.h"

using namespace engine;

void ObstacleMove::OnStart() {
    if (auto* body = Get<Body>()) {
        // Gravity and forces must not compete with the positions written each frame.
        body->useGravity = false;
        body->kinematic = true;
    }
    startPos = Position();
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
            currentTime = 0;
            // With the time at 0 the new direction starts at the end just reached, so the obstacle
            // rests there, given a curve that starts at 0.
            goToStart = !goToStart;
            currentIntervalTime = intervalTime;
        }
    }
    // A time of 0 would divide by zero; it counts as a finished way.
    progress = animationTime > 0 ? currentTime / animationTime : 1;
    const float share = curve.Evaluate(progress);
    SetPosition(goToStart ? Lerp(endPos, startPos, share) : Lerp(startPos, endPos, share));
}

DESCRIBE(ObstacleMove, Component) {
    FIELDS(endPosTrans, animationTime, intervalTime, curve, onShot);
}
