/*
 * Brings scenery traffic to life, either at the start or on request. Convoys and helicopters are
 * switched on one by one by routines that wait between entries, while planes appear together under
 * one parent and are then moved each frame.
 */
#include "game/vehicles/tanks/ConvoyController.h"
#include "game/vehicles/tanks/HelicoptersController.h"
#include "game/vehicles/tanks/PlanesTrigger.h"

using namespace engine;

namespace Tanks {

void ConvoyController::OnStart() {
    if (!startManually) StartSequence();
}

Routine ConvoyController::Sequence() {
    for (size_t i = 0; i < animations.size(); ++i) {
        if (animations[i]) animations[i]->SetActive(true);
        co_await Seconds(delay);
    }
}

Routine HelicoptersController::Sequence() {
    co_await Seconds(startDelay);
    for (size_t i = 0; i < animations.size(); ++i) {
        if (animations[i]) animations[i]->SetActive(true);
        co_await Seconds(animationsDelay);
    }
}

void PlaneController::OnStart() {
    // Hidden first, because Activate shows the parent again when autoStart is set.
    planesParent->SetActive(false);
    if (autoStart) Activate();
}

void PlaneController::Activate() {
    planesParent->SetActive(true);
    moveInProgress = true;
}

void PlaneController::OnUpdate() {
    // Scaled by frame time, so speed is in units per second: 50 at a frame of 0.02 s moves 1 unit.
    if (moveInProgress) Host()->Move(Vector3::Forward * (speed * Clock::FrameTime()));
}

void PlanesTrigger::Activate() {
    for (PlaneController* plane : planes)
        if (plane) plane->Activate();
}

}  // namespace Tanks

DESCRIBE(Tanks::ConvoyController, Component) {
    FIELDS(animations, delay, startManually);
    OPERATIONS(StartSequence);
}
DESCRIBE(Tanks::HelicoptersController, Component) {
    FIELDS(animations, startDelay, animationsDelay);
    OPERATIONS(StartSequence);
}
DESCRIBE(Tanks::PlaneController, Component) {
    FIELDS(autoStart, speed, planesParent);
    OPERATIONS(Activate);
}
DESCRIBE(Tanks::PlanesTrigger, Component) {
    FIELDS(planes);
    OPERATIONS(Activate);
}
