/*
 * Swaps the gameplay camera for a fixed one while the player is inside the volume, and keeps the
 * fixed one turned to the player in the late update. FindPlayer caches the object that counts as
 * the player, and the exit test and LookAt rely on that cache. Switch changes both cameras
 * together.
 */
#include "game/level/volumes/TriggerCamera.h"

#include "engine/physics/Collider.h"
#include "game/characters/ragdoll/RagdollController.h"
#include "game/core/flow/GameManager.h"
#include "game/vehicles/CurrentVehicle.h"
#include "game/vehicles/cameras/CameraMove.h"
#include "game/vehicles/car/RearWheelDrive.h"

using namespace engine;

void TriggerCamera::OnStart() {
    cam = cameraTrans->Get<Camera>();
    cameraEnabled = false;
}

SceneObject* TriggerCamera::FindPlayer() {
    if (playerMainRigidTrans) return playerMainRigidTrans;
    const RearWheelDrive* vehicle = CurrentVehicle();
    if (!vehicle) return nullptr;
    const RagdollController* rider = vehicle->ragdollController;
    // The rider's main body is preferred, else the vehicle's own object. Enter and exit compare
    // against this one object, so colliders on other objects, such as limbs, do not switch the
    // camera.
    playerMainRigidTrans = rider && rider->ragdollMainRigid ? rider->ragdollMainRigid->Host() : vehicle->Host();
    return playerMainRigidTrans;
}

void TriggerCamera::OnTriggerEnter(Collider& other) {
    if (GameManager::inGameplay && other.Host() == FindPlayer()) Switch(true);
}

void TriggerCamera::OnTriggerExit(Collider& other) {
    if (GameManager::inGameplay && playerMainRigidTrans == other.Host()) Switch(false);
}

void TriggerCamera::ForceTriggerCamera() {
    // Unlike an entry, this also works outside gameplay, but it still needs a player to look at.
    if (FindPlayer()) Switch(true);
}

void TriggerCamera::Switch(bool on) {
    // An entry after a forced switch changes nothing.
    if (cameraEnabled == on) return;
    cameraEnabled = on;
    cameraTrans->SetActive(on);
    if (auto* gameplayCamera = CameraMove::Instance()) gameplayCamera->Host()->SetActive(!on);
}

void TriggerCamera::OnLateUpdate() {
    if (cameraEnabled && playerMainRigidTrans) cameraTrans->LookAt(playerMainRigidTrans->Position());
}

DESCRIBE(TriggerCamera, Component) {
    FIELDS(cameraTrans);
    OPERATIONS(ForceTriggerCamera);
}
