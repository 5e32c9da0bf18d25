/*
 * Markers in the level that switch their object off once the level is won. The arrow begins at its
 * largest scale, looks for the player during the run until it finds one, then scales with the
 * share of the first distance still left. The indicator enables its scale animation 1.5 seconds
 * after creation.
 */
#include "game/core/ui/LevelArrows.h"

#include "engine/core/Clock.h"
#include "game/characters/ragdoll/RagdollController.h"
#include "game/core/flow/GameManager.h"
#include "game/core/ui/AnimatedObject.h"
#include "game/economy/roster/NewCarCounterManager.h"
#include "game/vehicles/car/RearWheelDrive.h"

using namespace engine;

void ArrowFinish::OnCreate() {
    Host()->SetLocalScale(Vector3::One * maxScale);
}

void ArrowFinish::FindPlayer() {
    auto* roster = NewCarCounterManager::Instance();
    RearWheelDrive* car = roster ? roster->CarScript() : nullptr;
    if (!car) return;
    player = car->Host();
    // A ragdoll's main body takes the place of the car as the target.
    if (car->ragdollController && car->ragdollController->ragdollMainRigid)
        player = car->ragdollController->ragdollMainRigid->Host();
    // The distance at this moment counts as the full one: found at 50 m, a player 25 m away gives
    // a share of 0.5 and, with scales 2 and 25, a scale of 13.5.
    maxDistance = Distance(Position(), player->Position());
    if (!dontUnparent) Host()->SetParent(nullptr);
}

void ArrowFinish::OnUpdate() {
    if (!player) {
        if (GameManager::inGameplay) FindPlayer();
        return;
    }
    const float share = Distance(Position(), player->Position()) / maxDistance;
    Host()->SetLocalScale(Vector3::One * Lerp(minScale, maxScale, share));
    if (lookAtPlayer) Host()->LookAt(player->Position());
    if (GameManager::win) Host()->SetActive(false);
}

DESCRIBE(ArrowFinish, Component) {
    FIELDS(dontUnparent, minScale, maxScale, lookAtPlayer);
}

void EnemyIndicator::OnCreate() {
    CallAfter(1.5, &EnemyIndicator::StartScale);
}

void EnemyIndicator::StartScale() {
    if (scale) scale->Enable();
}

void EnemyIndicator::OnUpdate() {
    if (GameManager::win) Host()->SetActive(false);
}

DESCRIBE(EnemyIndicator, Component) {
    FIELDS(scale, moving);
}
