/*
 * Turns the host toward a stored rotation, and switches its own updates off once nothing is left
 * to turn.
 */
#include "game/vehicles/traffic/DoorController.h"

using namespace engine;

void DoorController::Swing(const Vector3& angles) {
    targetRotation = Quaternion::Euler(angles);
    SetEnabled(true);
}

void DoorController::OnUpdate() {
    if (!targetRotation) return SetEnabled(false);
    // Each blend starts from the rotation reached so far, so the steps shrink near the target and
    // the tolerance below has to end them.
    Host()->SetLocalRotation(Blend(Host()->LocalRotation(), *targetRotation, Clock::FrameTime() * speed));
    if (AngleBetween(Host()->LocalRotation(), *targetRotation) < 0.5f) SetEnabled(false);
}

DESCRIBE(DoorController, engine::Component) {
    FIELDS(doorOpenRotation, doorCloseRotation, speed);
    OPERATIONS(Init, OpenDoor, CloseDoor);
}
