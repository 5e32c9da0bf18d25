/*
 * Sets the far plane once, at creation, on the main camera or, if there is none, on the found
 * cameras that are not orthographic; snow requests go on to CameraMove.
 */
#include "game/vehicles/cameras/CameraFarPerLevel.h"

#include "game/vehicles/cameras/CameraMove.h"

using namespace engine;

void CameraFarPerLevel::OnCreate() {
    if (Camera* main = Camera::Main()) {
        main->farPlane = customCameraFar;
        return;
    }
    for (Camera* camera : FindAll<Camera>())
        if (!camera->orthographic) camera->farPlane = customCameraFar;
}

void CameraFarPerLevel::SetSnowParticles(bool on) {
    if (CameraMove* camera = CameraMove::Instance()) camera->SetSnowParticles(on);
}

DESCRIBE(CameraFarPerLevel, Component) {
    FIELDS(customCameraFar);
    OPERATIONS(SetSnowParticles);
}
