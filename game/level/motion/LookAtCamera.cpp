/*
 * Turns its object towards the main camera each frame, or away from it with `invert`, and leaves
 * the rotation alone while there is no camera.
 */
#include "game/level/motion/LookAtCamera.h"

#include "engine/render/Camera.h"

using namespace engine;

void LookAtCamera::OnUpdate() {
    const Camera* camera = Camera::Main();
    if (!camera) return;
    const Vector3 sight = camera->Position() - Position();
    SetRotation(Quaternion::Look(invert ? -sight : sight, up));
}

DESCRIBE(LookAtCamera, Component) {
    FIELDS(invert, up);
}
