/*
 * Turns a door by flags that the trigger calls set and `OnUpdate` acts on. Entering or staying
 * starts the opening, leaving halts the door, and closing begins once `closeDelay` has passed.
 * `OnStart` has to come first, as it fixes the closed and open rotations and the starting speed.
 */
#include "game/level/motion/GateController.h"

#include "engine/core/Clock.h"
#include "engine/physics/Collider.h"
#include "game/level/PlayerTests.h"
#include "game/vehicles/VehicleLayers.h"

using namespace engine;

void GateController::OnStart() {
    closedRot = door->LocalRotation();
    // The added angle is relative to the closed door, so the gate works however it was placed in
    // the level.
    openRot = closedRot * Quaternion::Euler(AboutAxes(openAddAngle));
    currentSpeed = baseSpeed;
}

Vector3 GateController::AboutAxes(float degrees) const {
    return Vector3(axis.x > 0, axis.y > 0, axis.z > 0) * degrees;
}

static bool OpensGates(const Collider& other) {
    const SceneObject& object = *other.Host();
    return !other.isTrigger && object.tag != "IgnoreHitCar" && object.tag != "MainCamera" &&
           (IsOnCarLayer(other) || object.layer == VehicleLayers::DefaultLayerValue());
}

void GateController::Open(const Collider& other) {
    // Kept as it was once the gate may no longer close.
    if (canClose) itsPlayer = IsOnCarLayer(other);
    if (!OpensGates(other)) return;
    isOpening = true;
    isClosing = false;
    if (itsPlayer && dontCloseAfterPlayer) canClose = false;
}

void GateController::OnTriggerExit(Collider& other) {
    if (!OpensGates(other)) return;
    // The door halts here even if something else is still inside; that one's next `OnTriggerStay`
    // sets `isOpening` again.
    isOpening = isClosing = false;
    lastExitTime = Clock::Time();
}

void GateController::OnUpdate() {
    // This may become true while `isOpening` still holds; `TurnDoor` then goes by the opening.
    if (canClose && !isClosing && Clock::Time() - lastExitTime > closeDelay) isClosing = true;
    if (isOpening) currentSpeed = std::min(currentSpeed + acceleration * Clock::FrameTime(), maxSpeed);
    // Closing slows down to `baseSpeed` and no further: from 4 to 2 at a deceleration of 5 takes
    // 0.4 seconds.
    if (isClosing) currentSpeed = std::max(currentSpeed - deceleration * Clock::FrameTime(), baseSpeed);
    if (isOpening || isClosing) TurnDoor();
}

void GateController::TurnDoor() {
    const float share = Clock::FrameTime() * currentSpeed;
    // The share is of the way still left, so the door slows as it nears its end.
    if (limitOpening)
        return door->SetLocalRotation(Blend(door->LocalRotation(), isOpening ? openRot : closedRot, share));
    // A negative `openAddAngle` swaps both directions. At a speed of 4 the door turns 120 degrees
    // per second.
    const float direction = (isOpening ? 1.0f : -1.0f) * Sign(openAddAngle);
    door->Turn(AboutAxes(share * 30 * direction));
}

DESCRIBE(GateController, Component) {
    FIELDS(door, axis, openAddAngle, baseSpeed, maxSpeed, acceleration, deceleration, limitOpening, closeDelay,
           dontCloseAfterPlayer);
}
