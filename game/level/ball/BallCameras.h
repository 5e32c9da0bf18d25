#pragma once
#include "game/vehicles/cameras/CameraController.h"
#include "game/vehicles/cameras/CameraMove.h"

/// Lets the ball levels' own camera and the gameplay camera follow an object.
inline void AimCameras(engine::SceneObject* target) {
    if (auto* camera = CameraController::Instance()) camera->target = target;
    if (auto* camera = CameraMove::Instance()) camera->target = target;
}
