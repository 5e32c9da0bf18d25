/*
 * Raises an event, and may start the camera's event mode, when an object on one of the chosen
 * layers enters. While a ball stays inside, its own distance factor can be held at 1. CallEvent
 * can also be called directly, without the layer test and without raising the event.
 */
#include "game/level/volumes/CameraTrigger.h"

#include "engine/physics/Collider.h"
#include "game/level/ball/BallController.h"
#include "game/vehicles/cameras/CameraController.h"

using namespace engine;

void CameraTrigger::OnTriggerEnter(Collider& other) {
    if (!layerMask.Has(other.Host()->layer)) return;
    OnTriggerEnterEvent.Raise();
    CallEvent();
}

void CameraTrigger::CallEvent() const {
    auto* camera = CameraController::Instance();
    if (showEventMode && camera) camera->ShowEventMode(eventModeDuration, cameraDistanceFactor);
}

void CameraTrigger::OnTriggerStay(Collider& other) {
    if (!reduceCameraDistance || !layerMask.Has(other.Host()->layer)) return;
    // Writes 1 and not this trigger's cameraDistanceFactor, which goes to the event mode alone.
    if (auto* ball = other.Get<BallController>()) ball->cameraDistanceFactor = 1;
}

DESCRIBE(CameraTrigger, Component) {
    FIELDS(OnTriggerEnterEvent, layerMask, showEventMode, eventModeDuration, cameraDistanceFactor,
           reduceCameraDistance);
    OPERATIONS(CallEvent);
}
