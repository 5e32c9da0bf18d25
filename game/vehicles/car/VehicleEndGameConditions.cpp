#include "game/vehicles/car/VehicleEndGameConditions.h"

#include "game/characters/ragdoll/RagdollSimpleController.h"
#include "game/core/flow/GameManager.h"
#include "game/level/goals/SceneTarget.h"
#include "game/vehicles/car/RearWheelDrive.h"
#include "game/vehicles/steering/RigidMoveOnInput.h"

using namespace engine;

static bool IsBeforeGoal(const Body& vehicle, float reach) {
    const SceneTarget* goal = SceneTarget::Ins;
    const float way = goal ? goal->Position().z - vehicle.Position().z : 0;
    return way > 0 && way < reach;
}

static bool HasBoost(const RearWheelDrive& vehicle) {
    return vehicle.addFlyingBoost && vehicle.boostTimeNormalized() > 0;
}

/// Below this speed a vehicle rolls out. Who has boost left may still press again, and rolls on for longer.
static float RollsOutBelow(const RearWheelDrive& vehicle, float speed) {
    return vehicle.boostTimeNormalized() > 0 ? speed / 2 : speed;
}

void VehicleEndGameConditions::CheckSpeed() {
    const auto* body = Get<Body>();
    auto* vehicle = Get<RearWheelDrive>();
    if (!GameManager::inGameplay || GameManager::win || !body || !vehicle) return;
    if (!vehicle->IsAfterJump() && !vehicle->InputGetMouseButton()) {
        hasDriven = false;
        minVelocityTime = 0;
        return;
    }
    if (body->Velocity().Length() > minVelocityThreshold || RagdollSimpleController::IsThrownOff()) {
        hasDriven = true;
        minVelocityTime = 0;
        return;
    }
    if (!hasDriven) return;
    constexpr float freeing = 2;  // seconds in which boost may still get him going
    minVelocityTime += Clock::FrameTime();
    const float longest = HasBoost(*vehicle) ? std::max(minVelocityMaxDuration, freeing) : minVelocityMaxDuration;
    if (minVelocityTime > longest) vehicle->DoEndGame(false);
}

/// Its last metres are no longer worth watching.
void VehicleEndGameConditions::CheckRoll() {
    constexpr float kept = 0.4f, bump = 0.12f;  // share of the speed; seconds that a mere bump takes
    constexpr float nearGoal = 30;              // metres
    auto* body = Get<Body>();
    auto* vehicle = Get<RearWheelDrive>();
    if (leastRoll <= 0 || !GameManager::inGameplay || GameManager::win || !body || !vehicle) return;
    const bool isRollingOut = vehicle->IsAfterJump() && !HasBoost(*vehicle) && vehicle->IsGrounded() &&
                              body->Velocity().Length() < RollsOutBelow(*vehicle, leastRoll) &&
                              !IsBeforeGoal(*body, nearGoal);
    rollTime = isRollingOut ? rollTime + Clock::FrameTime() : 0;
    if (rollTime < bump || vehicle->isEnded) return;
    body->SetVelocity(kept * body->Velocity());
    if (auto* steering = Get<RigidMoveOnInput>()) steering->GameplayStop();  // it would right what tumbles
    vehicle->DoEndGame(true);
}

void VehicleEndGameConditions::CheckPlace() {
    const SceneTarget* goal = SceneTarget::Ins;
    auto* vehicle = Get<RearWheelDrive>();
    if (!GameManager::inGameplay || GameManager::win || !goal || !vehicle || !vehicle->IsAfterJump()) return;
    if (vehicle->RunnerPosition().z > goal->Position().z + maxWayPastGoal) vehicle->DoEndGame(false);
}

/// Without him the vehicle can't win any more, however far it drives.
void VehicleEndGameConditions::CheckThrown() {
    if (thrownRest <= 0 || !GameManager::inGameplay || GameManager::win) return;
    const auto* dummy = RagdollSimpleController::ThrownAtGoal();
    const bool isStill = dummy && dummy->mainRigid->Velocity().Length() < minVelocityThreshold;
    thrownTime = isStill ? thrownTime + Clock::FrameTime() : 0;
    auto* vehicle = Get<RearWheelDrive>();
    if (isStill && vehicle && thrownTime > thrownRest) vehicle->DoEndGame(false);
}

void VehicleEndGameConditions::OnPhysicsStep() {
    auto* body = Get<Body>();
    const auto* vehicle = Get<RearWheelDrive>();
    if (vehicle && !vehicle->IsAfterJump()) hasLeapt = false;
    if (!GameManager::inGameplay || GameManager::win || !body || !vehicle || !vehicle->IsAfterJump()) return;
    const Vector3 velocity = body->Velocity();
    if (throwSpeed > 0 && IsBeforeGoal(*body, 12)) ThrowDummy(*body);  // only who flies through it wins
    if (HasBoost(*vehicle) || !vehicle->IsGrounded()) return;
    if (velocity.Length() < throwSpeed) ThrowDummy(*body);
    if (velocity.Length() > RollsOutBelow(*vehicle, creep)) return;
    if (lastLeap > 0 && !std::exchange(hasLeapt, true)) return Leap(*body);
    body->SetVelocity(body->Velocity() - ClampLength(body->Velocity(), creepBrake * Clock::StepTime()));
}

void VehicleEndGameConditions::Leap(Body& vehicle) {
    static constexpr float kept = 0.7f;  // share of the speed ahead
    const Vector3 velocity = vehicle.Velocity();
    vehicle.SetVelocity({velocity.x, lastLeap, kept * velocity.z});
    if (auto* steering = Get<RigidMoveOnInput>()) steering->Somersault(1.6f * lastLeap / -Physics::gravity.y);
}

void VehicleEndGameConditions::ThrowDummy(Body& vehicle) const {
    static constexpr float along = 1.4f, kept = 0.4f;  // shares of the vehicle's speed
    static constexpr float up = 9;                     // metres per second
    auto* dummy = FindFirst<RagdollSimpleController>();
    if (!dummy || dummy->physicEnabled || !dummy->mainRigid) return;
    const Vector3 velocity = vehicle.Velocity();
    dummy->HandleTriggerEnter();
    dummy->mainRigid->SetVelocity({velocity.x, up, along * velocity.z});
    vehicle.SetVelocity(kept * velocity);
}

DESCRIBE(VehicleEndGameConditions, Component) {
    FIELDS(minVelocityThreshold, minVelocityMaxDuration, maxWayPastGoal, creep, creepBrake, thrownRest, throwSpeed,
           lastLeap, leastRoll);
}
