/*
 * Adds a kick to the vehicle's velocity on a new press, as long as kicks are left and CanKick
 * agrees. The sign asks the same method, so it shows just when a press would work.
 */
#include "game/vehicles/steering/LastKick.h"

#include "engine/input/Input.h"
#include "game/core/flow/GameManager.h"
#include "game/vehicles/car/RearWheelDrive.h"

using namespace engine;

void LastKick::OnCreate() {
    if (kickSign) kickSign->SetActive(false);
}

bool LastKick::CanKick() const {
    const auto* vehicle = Get<RearWheelDrive>();
    if (kicks <= 0 || !vehicle || !GameManager::inGameplay || GameManager::win || !vehicle->IsAfterJump()) return false;
    // Above 0.5 means tilted by less than 60 degrees.
    const bool isUpright = Host()->Up().y > 0.5f;
    return isUpright && vehicle->boostTimeNormalized() <= 0 && Get<Body>()->Velocity().Length() > slowest;
}

void LastKick::OnUpdate() {
    if (!Input::Pointer().down || !CanKick()) return;
    --kicks;
    auto* body = Get<Body>();
    const Vector3 velocity = body->Velocity();
    // A fall is cancelled first: at -12 downwards, a kick of 7 gives 7 and not -5.
    body->SetVelocity(Vector3(velocity.x, std::max(velocity.y, 0.0f), velocity.z) + kick);
    OnKick.Raise();
}

void LastKick::OnLateUpdate() {
    if (!kickSign) return;
    kickSign->SetActive(CanKick());
    kickSign->SetPosition(Position() + signHeight * Vector3::Up);
}

DESCRIBE(LastKick, Component) {
    FIELDS(kicks, kick, slowest, signHeight, kickSign, OnKick);
}
