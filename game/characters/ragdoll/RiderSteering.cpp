#include "game/characters/ragdoll/RiderSteering.h"

#include "engine/core/Clock.h"
#include "engine/device/Device.h"
#include "engine/input/Input.h"
#include "engine/physics/Body.h"
#include "game/characters/ragdoll/RagdollController.h"
#include "game/core/flow/GameManager.h"
#include "game/vehicles/CurrentVehicle.h"
#include "game/vehicles/car/RearWheelDrive.h"

using namespace engine;

void RiderSteering::OnPhysicsStep() {
    if (!GameManager::inGameplay || GameManager::liveOps) {
        target = 0;
        wasHeld = steers = false;
        return;
    }
    ReadFinger();
    const RearWheelDrive* vehicle = CurrentVehicle();
    Body* body = vehicle && steers ? vehicle->VehicleOrRagdollRigid() : nullptr;
    if (!body || body->kinematic) return;
    const Vector3 velocity = body->Velocity();
    const float speed = std::min(fastest, 0.8f * velocity.Length());  // who lies still doesn't slide
    const float wanted = Clamp(follow * (target - body->Position().x), -speed, speed);
    const Vector3 change(MoveToward(velocity.x, wanted, acceleration * Clock::StepTime()) - velocity.x, 0, 0);
    if (RagdollController* rider = vehicle->ragdollController; rider && rider->physicRagdollEnabled)
        rider->Push(change);  // a chest alone would only drag his limbs along
    else
        body->SetVelocity(velocity + change);
}

void RiderSteering::ReadFinger() {
    const PrimaryPointer pointer = Input::Pointer();
    const float x = pointer.position.x / Device::facts.screenSize.x;
    if (std::exchange(wasHeld, pointer.held) != pointer.held) {
        pressX = x;
        pressTarget = target;
        steers = false;
    }
    constexpr float slip = 0.015f;  // of the screen's width, as a finger does that only holds
    steers = pointer.held && (steers || std::fabs(x - pressX) > slip);
    if (steers) target = Clamp(pressTarget + range * (x - pressX) / reach, -range, range);
}

DESCRIBE(RiderSteering, Component) {
    FIELDS(range, reach, follow, fastest, acceleration);
}
