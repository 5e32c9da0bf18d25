/*
 * Changes the camera in three ways as something enters or leaves a volume: a fixed camera that
 * looks at the player replaces the gameplay camera, the ball camera gets its event mode, or the
 * gameplay camera gets another offset. For the fixed camera, FindPlayer keeps the player once
 * found, and Switch acts only when cameraEnabled changes, so one of the two cameras goes off as
 * the other goes on.
 */
#include "game/core/flow/GameManager.h"
#include "game/level/PlayerTests.h"
#include "game/level/ball/BallController.h"
#include "game/level/volumes/CameraCustomParametersOnTrigger.h"
#include "game/level/volumes/CameraTrigger.h"
#include "game/level/volumes/TriggerCamera.h"
#include "game/vehicles/CurrentVehicle.h"
#include "game/vehicles/cameras/CameraController.h"
#include "game/vehicles/cameras/CameraMove.h"

using namespace engine;

// A fixed camera

void TriggerCamera::OnStart() {
    cam = cameraTrans->Get<Camera>();
    // Sets the flag alone and does not switch cameraTrans off, so the scene has to start with it
    // off to match.
    cameraEnabled = false;
}

SceneObject* TriggerCamera::FindPlayer() {
    if (playerMainRigidTrans) return playerMainRigidTrans;
    const RearWheelDrive* vehicle = CurrentVehicle();
    if (!vehicle) return nullptr;
    const RagdollController* rider = vehicle->ragdollController;
    // The rider's main body is preferred to the vehicle; OnTriggerEnter compares host objects, so
    // the rider's other parts do not set the camera off.
    playerMainRigidTrans = rider && rider->ragdollMainRigid ? rider->ragdollMainRigid->Host() : vehicle->Host();
    return playerMainRigidTrans;
}

void TriggerCamera::OnTriggerEnter(Collider& other) {
    if (GameManager::inGameplay && other.Host() == FindPlayer()) Switch(true);
}

void TriggerCamera::OnTriggerExit(Collider& other) {
    // Compares with the stored player and does not search: until one is found, no fixed camera can
    // be on.
    if (GameManager::inGameplay && playerMainRigidTrans == other.Host()) Switch(false);
}

// Unlike an entry, this works outside gameplay too, but it needs a player to look at.
void TriggerCamera::ForceTriggerCamera() {
    if (FindPlayer()) Switch(true);
}

void TriggerCamera::Switch(bool on) {
    if (cameraEnabled == on) return;
    cameraEnabled = on;
    cameraTrans->SetActive(on);
    if (auto* gameplayCamera = CameraMove::Instance()) gameplayCamera->Host()->SetActive(!on);
}

void TriggerCamera::OnLateUpdate() {
    if (cameraEnabled && playerMainRigidTrans) cameraTrans->LookAt(playerMainRigidTrans->Position());
}

// The camera of the ball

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
    if (auto* ball = other.Get<BallController>()) ball->cameraDistanceFactor = 1;
}

// Another offset

void CameraCustomParametersOnTrigger::OnStart() {
    myCollider = Get<Collider>();
    myCollider->isTrigger = true;
}

static bool IsVehicle(const Collider& other) {
    return IsOnCarLayer(other) || VehicleOf(other);
}

void CameraCustomParametersOnTrigger::OnTriggerEnter(Collider& other) {
    auto* camera = CameraMove::Instance();
    if (wasEnter || !IsVehicle(other) || !camera) return;
    wasEnter = true;
    enterTime = Clock::Time();
    // Must be read before the next line overwrites it.
    orgDeltaVectore2 = camera->deltaVector2;
    camera->deltaVector2 = newDeltaVector2;
}

void CameraCustomParametersOnTrigger::OnTriggerExit(Collider& other) {
    auto* camera = CameraMove::Instance();
    if (Clock::Time() - enterTime < 0.375 || wasExit || !IsVehicle(other) || !camera) return;
    wasExit = true;
    SetEnabled(false);
    camera->deltaVector2 = orgDeltaVectore2;
    if (multiplyCalls) CallAfter(2.5, &CameraCustomParametersOnTrigger::RestoreEnterAndExitFlags);
}

void CameraCustomParametersOnTrigger::RestoreEnterAndExitFlags() {
    // Both are cleared together: with wasExit left set, the next entry would change the offset and
    // no exit would restore it.
    wasEnter = wasExit = false;
    SetEnabled(true);
}

DESCRIBE(TriggerCamera, Component) {
    FIELDS(cameraTrans);
    OPERATIONS(ForceTriggerCamera);
}
DESCRIBE(CameraTrigger, Component) {
    FIELDS(OnTriggerEnterEvent, layerMask, showEventMode, eventModeDuration, cameraDistanceFactor,
           reduceCameraDistance);
    OPERATIONS(CallEvent);
}
DESCRIBE(CameraCustomParametersOnTrigger, Component) {
    FIELDS(newDeltaVector2, multiplyCalls);
}
