/*
 * Remembers the first player body that enters and changes its velocity toward this place in each
 * running frame, until GameManager reports the win.
 */
#include "game/level/goals/TargetTriggerForce.h"

#include "game/core/flow/GameManager.h"
#include "game/level/PlayerTests.h"

using namespace engine;

void TargetTriggerForce::OnTriggerEnter(Collider& other) {
    if (playerRigid) return;
    playerRigid = PlayerBodyOf(other);
    if (playerRigid) SetEnabled(true);
}

void TargetTriggerForce::OnUpdate() {
    if (!playerRigid || Clock::FrameTime() == 0) return;  // pulls of a standstill would add up
    playerRigid->AddForce(Normalized(Position() - playerRigid->Position()) * force, ForceMode::VelocityChange);
    // The win is checked after the pull, so the frame that notices it still pulls once.
    if (GameManager::win) SetEnabled(false);
}

DESCRIBE(TargetTriggerForce, Component) {
    FIELDS(force);
}
