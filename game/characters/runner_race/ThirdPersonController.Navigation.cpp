/*
 * Steers an opponent along its waypoints and decides when it should jump. GetAIInput asks for the
 * direction to the next point, lets forwardAI follow it slowly, probes along forwardAI by rays or
 * sweeps and mixes the resulting turn into the direction. A jump is only a wish left in _input,
 * which JumpAndFall takes up in a later frame. Turns are remembered between frames so that the
 * runner does not waver.
 */
#include "game/characters/runner_race/ThirdPersonController.h"
#include "engine/math/Random.h"
#include "engine/physics/CharacterController.h"
#include "engine/physics/Physics.h"
#include "game/characters/runner_race/RunnerInputs.h"

using namespace engine;

// The way

Vector3 ThirdPersonController::GetDirectionToClosestWaypointInFrontOfAITransform() {
    // Needs at least one waypoint, which GetAIInput sees to. A point counts as passed once the
    // progress along its stretch covers the whole length, however far to the side: on a stretch
    // from z 0 to 10, a runner at z 10.5 gives 105 >= 100. One call moves on by one point at most.
    int& target = targetWaypointIndexInFrontOfAI;
    const Vector3 from = target > 0 ? _waypoints[target - 1]->Position() : Position();
    const Vector3 way = _waypoints[target]->Position() - from;
    // The first point only marks where the way begins.
    if (target == 0 || Dot(Position() - from, way) >= way.SquaredLength()) ++target;
    if (target < int(_waypoints.size())) return Normalized(_waypoints[target]->Position() - Position());
    // Past the end the index goes back to the last point, so it stays valid for the next call and
    // for a respawn.
    target = int(_waypoints.size()) - 1;
    return Host()->Forward();
}

Vector3 ThirdPersonController::GetPositionOfClosestWaypointBehindOfAITransform() const {
    return targetWaypointIndexInFrontOfAI > 0 && !_waypoints.empty()
               ? _waypoints[targetWaypointIndexInFrontOfAI - 1]->Position()
               : Position();
}

Vector2 ThirdPersonController::ConvertLocalInputToWorld(const Vector3& forwardDir, float turnDirection) {
    const Vector3 right = Normalized(Cross(Vector3::Up, forwardDir));
    // A turn of 1 means 45 degrees, not a right angle: ahead (0, 0, 1) plus right (1, 0, 0) gives
    // about (0.71, 0.71).
    const Vector3 direction = Normalized(forwardDir + right * turnDirection);
    return {direction.x, direction.z};
}

Vector2 ThirdPersonController::GetAIInput() {
    if (disableInput || _waypoints.empty()) return {};
    const Vector3 direction = GetDirectionToClosestWaypointInFrontOfAITransform();
    forwardAI = Lerp(forwardAI, direction, 2 * Clock::FrameTime());
    return ConvertLocalInputToWorld(direction,
                                    aiNavigationMode == AINavigationMode::RaycastBased ? TurnByRays() : TurnBySweeps());
}

void ThirdPersonController::TryJumpByAI() {
    // Allows ten wishes until a landing, a clear way in TurnByRays or a respawn resets the count.
    if (_input->jump || _jumpAttempts > 9 || inJump || !Grounded || !CanJumpSoon()) return;
    _canAttemptJump = false;
    _input->jump = true;
    ++_jumpAttempts;
    _preferredAirTurnDirection = 0;
}

static bool IsGroundBelow(const Vector3& point, float depth = 2) {
    return Physics::Ray(point, Vector3::Down, depth).has_value();
}

// By rays

float ThirdPersonController::TurnByRays() {
    const Vector3 eye = Position() + Vector3::Up * _aiHeightOffset;
    const bool isBlocked = Physics::Ray(eye, forwardAI, _aiForwardCheckDistance).has_value();
    if (isBlocked && Grounded && _canAttemptJump) {
        TryJumpByAI();  // at once, or when it has rested from the last one
        return _aiTurnDirection;
    }
    if (!isBlocked && Grounded && _jumpAttempts > 0) {
        _jumpAttempts = 0;
        _canAttemptJump = true;
    }

    static constexpr double HoldTime = 0.15;
    // Holds a choice for a moment; drawn anew in each frame, the coin below would make the runner
    // jitter.
    if (aiTurnTime > 0 && Clock::Time() - aiTurnTime < HoldTime) return _aiTurnDirection;
    if (!isBlocked && IsGroundBelow(eye + forwardAI * _aiGroundCheckDistance))
        return _aiTurnDirection = Lerp(_aiTurnDirection, 0, Clock::FrameTime() * _aiTurnSpeed);

    // An obstacle or a gap ahead leads here. With one clear side it turns there, with two it
    // draws, and with none it reverses its last turn.
    const bool isRightClear = IsSideClear(eye, 1), isLeftClear = IsSideClear(eye, -1);
    if (isRightClear && isLeftClear)
        _aiTurnDirection = Random::Shared().Range(0, 2) == 0 ? -1 : 1;
    else if (isRightClear || isLeftClear)
        _aiTurnDirection = isRightClear ? 1 : -1;
    else
        _aiTurnDirection = -_aiTurnDirection;
    aiTurnTime = Clock::Time();
    return _aiTurnDirection;
}

bool ThirdPersonController::IsSideClear(const Vector3& eye, float side) const {
    const Vector3 beside = eye + Host()->Right() * (side * _aiRaySpacing);
    return !Physics::Ray(beside, forwardAI, _aiForwardCheckDistance) &&
           IsGroundBelow(beside + forwardAI * _aiGroundCheckDistance);
}

// By sweeps

float ThirdPersonController::TurnBySweeps() {
    const Vector3 velocity = GetVelocity();
    const Vector3 centre = Position() + Vector3::Up * (_controller->height / 2);
    // Looks half a second ahead at the present speed, but at least 1 metre: 3 metres at 6 metres
    // per second.
    const float length = std::fmax(1, std::hypot(velocity.x, velocity.z) / 2);
    const bool isClear = IsFree(centre, forwardAI, length);
    const bool isGroundAhead = IsGroundBelow(centre + forwardAI * length);
    return Grounded ? TurnOnGround(centre, length, isClear, isGroundAhead) : TurnInAir(centre, isClear, isGroundAhead);
}

bool ThirdPersonController::IsFree(const Vector3& centre, const Vector3& direction, float length) const {
    return !Physics::Sweep(Physics::Sphere{centre, _controller->radius * 0.9f}, direction, length);
}

float ThirdPersonController::TurnOnGround(const Vector3& centre, float length, bool isClear, bool isGroundAhead) {
    // A gap is dealt with before an obstacle, since a free sweep says nothing about the floor. The
    // jump goes straight ahead.
    if (!isGroundAhead && CanJumpSoon()) {
        TryJumpByAI();
        return 0;
    }
    if (isClear) return _aiTurnDirection = 0;
    const float first = Random::Shared().Value() > 0.5f ? 1 : -1;
    for (const float side : {first, -first})
        if (IsFree(centre, Quaternion::Euler(0, 45 * side, 0) * forwardAI, length)) return _aiTurnDirection = side;
    if (!CanJumpSoon()) return _aiTurnDirection = 0;
    TryJumpByAI();
    return 0;
}

/// Drifts to where there is ground, and stays with its choice until the landing.
float ThirdPersonController::TurnInAir(const Vector3& centre, bool isClear, bool isGroundAhead) {
    if (isClear && isGroundAhead) return 0;
    if (_preferredAirTurnDirection == 0) {
        // The faster it rises, the deeper it looks for ground: 3 metres when falling, 4.5 at a
        // speed of 5, and 6 from 10 on.
        const float depth = 3 + 3 * Clamp01(_verticalVelocity / 10);
        const Vector3 aside = Host()->Right() * 1.5f;
        // Ground on the right alone gives 1, on the left alone -1. Both or neither leave 0, which
        // means undecided, so a later frame can ask again.
        if (isClear)
            _preferredAirTurnDirection =
                int(IsGroundBelow(centre + aside, depth)) - int(IsGroundBelow(centre - aside, depth));
        else
            _preferredAirTurnDirection = Random::Shared().Value() > 0.5f ? 1 : -1;
    }
    return _aiTurnDirection = float(_preferredAirTurnDirection);
}
