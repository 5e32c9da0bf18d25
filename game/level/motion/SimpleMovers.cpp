/*
 * Four small movers that write their object's place or rotation in each update from state captured
 * at the start or set in the scene. Time comes from the frame clock, so their pace does not depend
 * on the frame rate.
 */
#include "game/level/motion/SimpleMovers.h"

#include "game/core/flow/GameManager.h"

using namespace engine;

void MoveObject2D::OnStart() {
    currentPos = Position();
    targetPos = {-currentPos.x, currentPos.y, currentPos.z};
}

void MoveObject2D::OnUpdate() {
    currentPos = MoveToward(currentPos, targetPos, speed * Clock::FrameTime());
    SetPosition(currentPos);
}

void ObstacleRotate::OnUpdate() {
    animTime += Clock::FrameTime();
    // With speed 1 and no head start the angle is 20 at 0.5 s, 0 at 1 s and -20 at 1.5 s.
    const float angle = angleDiff * std::sin(Pi * (speed * animTime + deltaStartTime));
    Host()->SetLocalRotation(defLocRot * Quaternion::Euler(angle, 0, 0));
}

void TranslateScript::OnStart() {
    pos0 = Position();
    pos1 = pos0 + translateVector;
}

void TranslateScript::OnUpdate() {
    if (translateOnGameplay && !GameManager::inGameplay) return;
    // Cleared once the move begins, so it goes on even if inGameplay turns false on the way.
    translateOnGameplay = false;
    SetPosition(Lerp(pos0, pos1, translateFactor));
    translateFactor += Clock::FrameTime() * speed;
    if (translateFactor > 1) SetEnabled(false);
}

void LocalPositionAnimation::OnUpdate() {
    if (!allow) return;
    currTime += Clock::FrameTime();
    // A duration of 0 counts as finished and avoids the division: the curve is read at 1 at once.
    const float share = duration > 0 ? currTime / duration : 1;
    Host()->SetLocalPosition(Lerp(startPos, endPos, curve.Evaluate(share)));
}

DESCRIBE(MoveObject2D, Component) {
    FIELDS(speed);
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
