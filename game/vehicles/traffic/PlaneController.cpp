/*
 * Hides the planes at the start; Activate shows them and lets OnUpdate move the host forward by
 * speed and frame time.
 */
#include "game/vehicles/traffic/PlaneController.h"

using namespace engine;

namespace Tanks {

void PlaneController::OnStart() {
    // Must come before Activate, or it would hide them again.
    planesParent->SetActive(false);
    if (autoStart) Activate();
}

void PlaneController::Activate() {
    planesParent->SetActive(true);
    moveInProgress = true;
}

void PlaneController::OnUpdate() {
    if (moveInProgress) Host()->Move(Vector3::Forward * (speed * Clock::FrameTime()));
}

}  // namespace Tanks

DESCRIBE(Tanks::PlaneController, Component) {
    FIELDS(autoStart, speed, planesParent);
    OPERATIONS(Activate);
}
