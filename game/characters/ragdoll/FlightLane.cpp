#include "game/characters/ragdoll/FlightLane.h"

#include "engine/core/Clock.h"
#include "game/characters/ragdoll/RagdollController.h"
#include "game/core/flow/GameManager.h"
#include "game/vehicles/CurrentVehicle.h"
#include "game/vehicles/car/RearWheelDrive.h"

using namespace engine;

void FlightLane::OnPhysicsStep() {
    const RearWheelDrive* vehicle = GameManager::inGameplay ? CurrentVehicle() : nullptr;
    const RagdollController* rider = vehicle ? vehicle->ragdollController : nullptr;
    if (!rider) return;
    Body* body = rider->physicRagdollEnabled ? rider->ragdollMainRigid.Get() : rider->Get<Body>();
    if (!body || body->kinematic) return;
    const float place = body->Position().x - Position().x, side = place < 0 ? -1.0f : 1.0f;
    const float beyond = side * place - halfWidth;
    Vector3 velocity = body->Velocity();
    const float wanted = -std::min(2 * beyond, fastest);  // outward
    if (beyond <= 0 || side * velocity.x <= wanted) return;
    velocity.x = MoveToward(velocity.x, side * wanted, acceleration * Clock::StepTime());
    body->SetVelocity(velocity);
}

DESCRIBE(FlightLane, Component) {
    FIELDS(halfWidth, acceleration, fastest);
}
