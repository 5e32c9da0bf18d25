/*
 * Waits for the gameplay to start, then fires the vehicle like a slingshot at the first press and
 * switches itself off.
 */
#include "game/vehicles/triggers/StartBoostForce.h"

#include "engine/input/Input.h"
#include "game/core/flow/GameManager.h"
#include "game/vehicles/car/RearWheelDrive.h"

using namespace engine;

StartBoostForce* StartBoostForce::Instance() {
    if (!instance) instance = FindFirst<StartBoostForce>();
    return instance;
}

void StartBoostForce::OnStart() {
    VehicleFollower::OnStart();
    if (auto* game = GameManager::Instance())
        game->OnGameplayStart.Subscribe(this, &StartBoostForce::HandleGameplayStart);
}

void StartBoostForce::OnUpdate() {
    // Without a vehicle the press isn't used up, so a later one can still shoot.
    if (!boostEnabled || pointerDown || !rwd || !Input::Pointer().down) return;
    pointerDown = true;
    DoBoost();
}

void StartBoostForce::DoBoost() {
    // Callable directly too, without a press or a started game; clearing the flag keeps a later
    // press from shooting again.
    boostEnabled = false;
    if (rwd) rwd->SlingshotShoot(power);
    SetEnabled(false);
}

DESCRIBE(StartBoostForce, Component) {
    FIELDS(power);
    OPERATIONS(DoBoost);
}
