/*
 * Lends the gameplay camera another speed and flight angle while the vehicle is inside. Several of
 * its colliders may enter, so they are counted: the first one in saves and replaces the values,
 * the last one out restores them.
 */
#include "game/vehicles/cameras/CameraRotationTrigger.h"

#include "engine/render/Renderer.h"
#include "game/level/PlayerTests.h"
#include "game/vehicles/cameras/CameraMove.h"

using namespace engine;

void CameraRotationTrigger::OnStart() {
    if (auto* shown = Get<Renderer>()) shown->SetEnabled(false);
}

void CameraRotationTrigger::OnTriggerEnter(Collider& other) {
    CameraMove* camera = CameraMove::Instance();
    if (!camera || !VehicleOf(other)) return;
    if (triggerCount++ > 0) return;
    defRotationSpeed = camera->speed;
    if (changeSpeed) {
        camera->StopAnimSpeed();
        camera->speed = rotationSpeed;
    }
    defFlyingAndLandingTargetRotationEuler = camera->flyingAndLandingTargetRotationEuler;
    if (changeRotation) camera->flyingAndLandingTargetRotationEuler = flyingAndLandingTargetRotationEuler;
}

/// What somebody else has changed meanwhile stays.
void CameraRotationTrigger::OnTriggerExit(Collider& other) {
    CameraMove* camera = CameraMove::Instance();
    // An entry that came before the camera existed was not counted; the check for 0 keeps its exit
    // from making the count negative.
    if (!camera || triggerCount == 0 || !VehicleOf(other)) return;
    if (--triggerCount > 0) return;
    if (changeRotation && camera->flyingAndLandingTargetRotationEuler == flyingAndLandingTargetRotationEuler)
        camera->flyingAndLandingTargetRotationEuler = defFlyingAndLandingTargetRotationEuler;
    // The speed returns through an animation, which is why entering stops any that still runs.
    if (changeSpeed && camera->speed == rotationSpeed) camera->DoAnimSpeed(defRotationSpeed);
}

DESCRIBE(CameraRotationTrigger, Component) {
    FIELDS(changeSpeed, rotationSpeed, changeRotation, flyingAndLandingTargetRotationEuler);
}
