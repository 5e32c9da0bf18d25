/*
 * Adds up frame time while the run is on, not yet won and the body is slow, and ends the run
 * through the vehicle once the sum passes the limit.
 */
#include "game/vehicles/car/VehicleEndGameConditions.h"

#include "game/characters/ragdoll/RagdollSimpleController.h"
#include "game/core/flow/GameManager.h"
#include "game/vehicles/car/RearWheelDrive.h"

using namespace engine;

void VehicleEndGameConditions::CheckSpeed() {
    const auto* body = Get<Body>();
    auto* vehicle = Get<RearWheelDrive>();
    if (!GameManager::inGameplay || GameManager::win || !body || !vehicle) return;
    const bool isWaiting = !vehicle->IsAfterJump() && !vehicle->InputGetMouseButton();
    // Who was thrown off it may still win.
    const bool isSlow = body->Velocity().Length() <= minVelocityThreshold && !RagdollSimpleController::IsThrownOff();
    // A single fast or excused frame sets the count back, so only an unbroken slow spell ends the
    // run.
    minVelocityTime = isSlow && !isWaiting ? minVelocityTime + Clock::FrameTime() : 0;
    if (minVelocityTime > minVelocityMaxDuration) vehicle->DoEndGame(false);
}

DESCRIBE(VehicleEndGameConditions, Component) {
    FIELDS(minVelocityThreshold, minVelocityMaxDuration);
}
