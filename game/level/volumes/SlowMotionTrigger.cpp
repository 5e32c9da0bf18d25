/*
 * Decides who may slow the game by entering, and pushes that body toward the goal while the
 * component is enabled. OnTriggerEnter picks the body, Pull stores it and may enable OnUpdate, and
 * EnableSlowMotion hands the ramp to SlowMotionZone or runs one of fixed length. Leaving, or the
 * base class once the level is won, calls DisableSlowMotion, which gives the time back and may end
 * the pull.
 */
#include "game/level/volumes/SlowMotionTrigger.h"

#include "game/characters/ragdoll/RagdollSoundController.h"
#include "game/core/edition/ProjectTypeHelper.h"
#include "game/core/flow/GameManager.h"
#include "game/level/PlayerTests.h"
#include "game/level/goals/SceneTarget.h"
#include "game/vehicles/car/RearWheelDrive.h"

using namespace engine;

void SlowMotionTrigger::OnStart() {
    slowMoEnabled = false;
    // Being enabled means pulling, so without a pull there is no need for OnUpdate.
    if (!forceToTarget) return SetEnabled(false);
    if (const auto* goal = FindFirst<SceneTarget>()) targetTrans = goal->Host();
}

bool SlowMotionTrigger::IsOver() const {
    return GameManager::win;
}

float SlowMotionTrigger::Floor() const {
    return ProjectTypeHelper::Is({Edition09}) ? 0.4f : initMinTimeScale;
}

void SlowMotionTrigger::OnTriggerEnter(Collider& other) {
    if (checkCarLayer) {
        if (IsOnCarLayer(other)) EnableSlowMotion();
        return;
    }
    const bool ignoresRider = ProjectTypeHelper::Is({Edition09});
    if (const RearWheelDrive* vehicle = VehicleOf(other)) {
        Pull(vehicle->rigid, !vehicle->IsBreakingEnabled());
        const RagdollController* rider = vehicle->ragdollController;
        // While the rider's ragdoll is active, the vehicle alone does not slow the game; the
        // collider must then pass the rider tests below.
        if (ignoresRider || !rider || !rider->ragdollEnabled) return EnableSlowMotion();
    }
    if (ignoresRider) return;
    if (const auto* rider = other.Above<RagdollController>()) {
        Pull(rider->ragdollMainRigid, true);
        EnableSlowMotion();
    } else if (other.Above<RagdollSoundController>()) {
        EnableSlowMotion();
    }
}

void SlowMotionTrigger::Pull(Body* body, bool isAlive) {
    playerRigid = body;
    if (forceToTarget && (isAlive || !forceOnlyWhenAlive)) SetEnabled(true);
}

void SlowMotionTrigger::OnTriggerExit(Collider& other) {
    if (IsRiderOrEmptyVehicle(other)) DisableSlowMotion();
}

void SlowMotionTrigger::EnableSlowMotion() {
    // This path leaves slowMoEnabled false, so an exit does not cut the fixed time short.
    if (useSlowMotionWithDuration)
        StartRoutine(SlowDown(slowMotionDuration, initMinTimeScale));
    else if (!ProjectTypeHelper::Is({Edition04, Edition06}))
        SlowMotionZone::EnableSlowMotion();
}

void SlowMotionTrigger::DisableSlowMotion() {
    if (!slowMoEnabled) return;
    // With forceDontDisableOnExit the pull goes on, though time still comes back.
    if (forceToTarget && !forceDontDisableOnExit) {
        playerRigid = nullptr;
        SetEnabled(false);
    }
    SlowMotionZone::DisableSlowMotion();
}

void SlowMotionTrigger::OnUpdate() {
    if (!playerRigid || !targetTrans) return SetEnabled(false);
    if (Clock::FrameTime() == 0) return;  // pushes of a standstill would add up
    const Vector3 direction = Normalized(targetTrans->Position() - playerRigid->Position());
    // A velocity change per frame: with forceFactor 1, sixty frames add 60 metres per second
    // toward the goal if nothing slows the body.
    playerRigid->AddForce(direction * forceFactor, ForceMode::VelocityChange);
    if (GameManager::win || (forceDontDisableOnExit && !GameManager::inGameplay)) SetEnabled(false);
}

DESCRIBE(SlowMotionTrigger, Component) {
    FIELDS(forceToTarget, forceDontDisableOnExit, forceOnlyWhenAlive, forceFactor, initMinTimeScale, checkCarLayer,
           useSlowMotionWithDuration, slowMotionDuration);
    OPERATIONS(ForceSlowMotion);
}
