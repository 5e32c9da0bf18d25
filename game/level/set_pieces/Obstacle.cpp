/*
 * A swing chases a target rotation and swaps it for the opposite one when near; a spin turns by a
 * fixed rate. Either can sleep until the run starts.
 */
#include "game/level/set_pieces/Obstacle.h"

#include "game/level/RunStart.h"
#include "game/level/set_pieces/ObstacleAnimation.h"

using namespace engine;

/// It turns back so many degrees before each end, toward which it slows down.
static constexpr float TurnsBackBefore = 15;

void Obstacle::OnStart() {
    if (moveType == MoveType::swing) {
        // The targets lie beyond the wanted ends: for 30 degrees they are at -45 and 45, and the
        // prop turns back at about 30.
        swingAngle += TurnsBackBefore;
        swing0 = Quaternion::Euler(0, 0, -swingAngle);
        swing1 = Quaternion::Euler(0, 0, swingAngle);
        targetSwingRot = swing0;
        swingTo1 = true;
    }
    if (!startOnGameplayStart) return;
    AtRunStart(this, &Obstacle::HandleGameplayStart);
    SetEnabled(false);
}

void Obstacle::OnUpdate() {
    if (moveType == MoveType::swing) Swing();
    if (moveType == MoveType::rotate) Host()->Turn(moveSpeed * Clock::UnscaledFrameTime());
}

void Obstacle::Swing() {
    // The share is of the angle left, so the swing is fastest just after turning back.
    SetRotation(Blend(Rotation(), targetSwingRot, Clock::FrameTime()));
    if (AngleBetween(Rotation(), targetSwingRot) >= TurnsBackBefore) return;
    targetSwingRot = swingTo1 ? swing1 : swing0;
    swingTo1 = !swingTo1;
}

ENUM(Obstacle::MoveType, none, rotate, swing);

DESCRIBE(Obstacle, Component) {
    FIELDS(moveType, moveSpeed, startOnGameplayStart, swingAngle);
}
