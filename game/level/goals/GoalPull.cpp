/*
 * Bends the flight of the current vehicle so that it comes down on the goal instead of passing
 * over it. Each call predicts where the runner will be on reaching the goal's near side, works out
 * the acceleration that corrects the miss, and pushes by one physics step's share of it.
 */
#include "game/level/goals/GoalPull.h"

#include "engine/physics/Physics.h"
#include "game/core/flow/GameManager.h"
#include "game/vehicles/CurrentVehicle.h"
#include "game/vehicles/car/RearWheelDrive.h"

using namespace engine;

namespace {

constexpr float PullTime = 2.5f;      ///< seconds before the goal
constexpr float StrongestPull = 120;  ///< metres per second squared
constexpr float MostDrift = 25;       ///< metres to either side of the goal

bool IsFlying(const RearWheelDrive& vehicle) {
    return vehicle.afterJump && !vehicle.isEnded && !vehicle.hasReseted && !vehicle.waitForEndGameplay &&
           (vehicle.HasRagdoll() || !vehicle.IsGrounded());
}

/// The even acceleration that leads from `start` to within the borders in that time.
float PullBetween(float low, float high, float start, float speed, float acceleration, float time) {
    // Constant acceleration covers a*t*t/2, hence the factor 2/(t*t). From height 20 with speed 0,
    // acceleration -10 and 1 second, the end is 15; with a top border of 12 the result is (12 -
    // 15) * 2 = -6.
    const float end = start + speed * time + acceleration * time * time / 2;
    return (Clamp(end, low, high) - end) * 2 / (time * time);
}

}  // namespace

void PullToGoal(const Collider& goal) {
    RearWheelDrive* vehicle = CurrentVehicle();
    if (!vehicle || !GameManager::inGameplay || GameManager::liveOps || !goal.IsEnabled() || !IsFlying(*vehicle))
        return;
    const Vector3 place = vehicle->RunnerPosition(), speed = vehicle->RunnerVelocity();
    const Bounds frame = goal.WorldBounds();
    const float way = frame.Low().z - place.z;
    // At 20 metres per second the pull begins 50 metres before the goal, and it ends at the near
    // side.
    if (way <= 0 || speed.z <= 5 || way > PullTime * speed.z) return;
    // The floor keeps the division by the squared time from blowing up right before the goal.
    const float time = std::max(way / speed.z, 0.1f);
    const float heart = frame.extents.y / 2;  // the middle half
    Vector3 pull;
    // The huge lower border and the cap at 0 mean that a flight that is too low is never lifted.
    pull.y = std::min(PullBetween(-1e6f, frame.center.y + heart, place.y, speed.y, Physics::gravity.y, time), 0.0f);
    const bool isSteered = vehicle->CanUseTurnOnInput();
    if (!isSteered && std::abs(place.x - frame.center.x) < frame.extents.x + MostDrift) {
        const float side = frame.extents.x / 2;
        pull.x = PullBetween(frame.center.x - side, frame.center.x + side, place.x, speed.x, 0, time);
    }
    if (pull.Length() > StrongestPull) pull = Normalized(pull) * StrongestPull;
    vehicle->Push(pull * Clock::StepTime());
}
