/*
 * Counts the vehicle's colliders in a volume, raises the enter event for the first and the exit
 * event when the last has left. Entering can also set a constant drive input and shake the camera,
 * either for a fixed time through delayed calls or until the exit.
 */
#include "game/core/utils/ColliderTriggerEvent.h"

#include "game/level/PlayerTests.h"
#include "game/vehicles/CurrentVehicle.h"
#include "game/vehicles/cameras/CameraMove.h"
#include "game/vehicles/car/RearWheelDrive.h"

using namespace engine;

namespace {

bool IsVehicle(const Collider& other) {
    return IsOnCarLayer(other) || VehicleOf(other);
}

}  // namespace

void ColliderTriggerEvent::OnStart() {
    // The trigger callbacks below come only from a shape that is a trigger.
    if (auto* shape = Get<Collider>()) shape->isTrigger = true;
}

void ColliderTriggerEvent::OnTriggerEnter(Collider& other) {
    if (!IsVehicle(other)) return;
    // Counted before the check, because the exit has to wait for later shapes too: with three
    // inside, the first two exits change nothing.
    ++triggerCount;
    if (std::exchange(wasEnter, true)) return;
    TriggerEnterEvent.Raise(&other);
    if (std::fabs(constantInputForceZ) >= 0.0001f)
        if (RearWheelDrive* vehicle = CurrentVehicle()) vehicle->SetInputConstantForceState(true, constantInputForceZ);
    if (useShake || useShakeEnterExit) StartShake();
}

void ColliderTriggerEvent::OnTriggerExit(Collider& other) {
    if (!IsVehicle(other)) return;
    --triggerCount;
    if (wasExit || triggerCount > 0) return;
    triggerCount = 0;
    wasExit = true;
    if (useShakeEnterExit) EndShake();
    TriggerExitEvent.Raise(&other);
    // Only a completed visit makes the volume ready again.
    if (canUseManyTimes) wasEnter = wasExit = false;
}

void ColliderTriggerEvent::StartShake() {
    if (useShakeEnterExit) {
        // Has to be read before Shake overwrites it, as EndShake puts it back.
        if (const CameraMove* camera = CameraMove::Instance()) defShakeMultiplier = camera->shakeForceMultiplier;
        Shake();
    } else if (shakeDuration > 0.001f) {
        if (shakeDelay > 0.001f)
            CallAfter(shakeDelay, &ColliderTriggerEvent::Shake);
        else
            Shake();
    }
}

void ColliderTriggerEvent::Shake() {
    CameraMove* camera = CameraMove::Instance();
    if (!camera) return;
    camera->shakeForceMultiplier = shakeForceMultiplier;
    camera->SetShake(true);
    // The other kind of shake is ended by OnTriggerExit.
    if (!useShakeEnterExit) CallAfter(shakeDuration, &ColliderTriggerEvent::EndShake);
}

void ColliderTriggerEvent::EndShake() {
    CameraMove* camera = CameraMove::Instance();
    if (!camera) return;
    camera->shakeForceMultiplier = defShakeMultiplier;
    camera->SetShake(false);
}

DESCRIBE(ColliderTriggerEvent, Component) {
    FIELDS(canUseManyTimes, TriggerEnterEvent, TriggerExitEvent, constantInputForceZ, useShakeEnterExit,
           shakeForceMultiplier, useShake, shakeDuration, shakeDelay);
}
