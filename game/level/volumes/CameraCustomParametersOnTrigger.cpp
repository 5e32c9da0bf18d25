/*
 * Gives the gameplay camera another offset when a vehicle enters and puts the saved one back when
 * it leaves. The flags wasEnter and wasExit let one pass through; with multiplyCalls they are
 * cleared 2.5 seconds after the exit, otherwise the trigger works just once.
 */
#include "game/level/volumes/CameraCustomParametersOnTrigger.h"

#include "game/level/PlayerTests.h"
#include "game/vehicles/cameras/CameraMove.h"

using namespace engine;

void CameraCustomParametersOnTrigger::OnStart() {
    myCollider = Get<Collider>();
    myCollider->isTrigger = true;
}

static bool IsVehicle(const Collider& other) {
    return IsOnCarLayer(other) || VehicleOf(other);
}

void CameraCustomParametersOnTrigger::OnTriggerEnter(Collider& other) {
    auto* camera = CameraMove::Instance();
    // Without the wasEnter test, a second collider of the vehicle would save the new offset as the
    // original.
    if (wasEnter || !IsVehicle(other) || !camera) return;
    wasEnter = true;
    enterTime = Clock::Time();
    orgDeltaVectore2 = camera->deltaVector2;
    camera->deltaVector2 = newDeltaVector2;
}

void CameraCustomParametersOnTrigger::OnTriggerExit(Collider& other) {
    auto* camera = CameraMove::Instance();
    // An exit within 0.375 s of the entry is ignored: in at 10.0, an exit at 10.2 changes nothing
    // and one at 10.5 restores the offset.
    if (Clock::Time() - enterTime < 0.375 || wasExit || !IsVehicle(other) || !camera) return;
    wasExit = true;
    SetEnabled(false);
    camera->deltaVector2 = orgDeltaVectore2;
    if (multiplyCalls) CallAfter(2.5, &CameraCustomParametersOnTrigger::RestoreEnterAndExitFlags);
}

void CameraCustomParametersOnTrigger::RestoreEnterAndExitFlags() {
    wasEnter = wasExit = false;
    SetEnabled(true);
}

DESCRIBE(CameraCustomParametersOnTrigger, Component) {
    FIELDS(newDeltaVector2, multiplyCalls);
}
