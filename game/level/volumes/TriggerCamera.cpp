#include "game/level/volumes/TriggerCamera.h"

#include "engine/physics/Collider.h"
#include "game/characters/ragdoll/RagdollController.h"
#include "game/core/flow/GameManager.h"
#include "game/economy/result/ResultScreenManager.h"
#include "game/vehicles/CurrentVehicle.h"
#include "game/vehicles/cameras/CameraMove.h"
#include "game/vehicles/car/RearWheelDrive.h"

using namespace engine;

static constexpr float blowSeconds = 0.7f;

void TriggerCamera::OnStart() {
    cam = cameraTrans->Get<Camera>();
    cameraEnabled = false;
    lift = -headroom;
}

SceneObject* TriggerCamera::FindPlayer() {
    if (playerMainRigidTrans) return playerMainRigidTrans;
    const RearWheelDrive* vehicle = CurrentVehicle();
    if (!vehicle) return nullptr;
    const RagdollController* rider = vehicle->ragdollController;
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
    if (FindPlayer()) Switch(true);
}

void TriggerCamera::Switch(bool on) {
    if (cameraEnabled == on) return;
    cameraEnabled = on;
    cameraTrans->SetActive(on);
    if (auto* gameplayCamera = CameraMove::Instance()) gameplayCamera->Host()->SetActive(!on);
}

void TriggerCamera::OnLateUpdate() {
    if (!cameraEnabled || !playerMainRigidTrans) return;
    const RearWheelDrive* vehicle = CurrentVehicle();
    const auto* page = ResultScreenManager::Instance();
    const bool isOver = vehicle && vehicle->waitForEndGameplay;
    const bool isSpectacleOn = isOver && spectacle && !(page && page->FreeHeight() < 1);
    cameraTrans->LookAt(WatchedPlace(isSpectacleOn));
    if (!cam || !isOver) return;
    KeepInSight();
    if (!isSpectacleOn) ComeNearer();
}

/// First the blow is seen, with all that flies about; what then still lies before the player fades.
void TriggerCamera::KeepInSight() {
    sinceOver += Clock::FrameTime();
    const auto* gameplayCamera = CameraMove::Instance();
    if (sinceOver < blowSeconds || !gameplayCamera || !gameplayCamera->Cam()) return;
    cam->subject = gameplayCamera->Cam()->subject;
    cam->subject.centre = playerMainRigidTrans->Position();
    cam->subject.opensThings = true;
}

Vector3 TriggerCamera::WatchedPlace(bool isSpectacleOn) {
    const Vector3 player = playerMainRigidTrans->Position();
    if (!spectacle) return player;
    turned = Lerp(turned, isSpectacleOn ? 1 : 0, 4 * Clock::FrameTime());
    return Lerp(player, spectacle->Position(), turned);
}

/// Where the run has ended the player counts, no longer the view.
void TriggerCamera::ComeNearer() {
    const float distance = (playerMainRigidTrans->Position() - cameraTrans->Position()).Length();
    const float near = 2 * std::atan2(shownHeight / 2, distance) / ToRadians;
    const float ease = 3 * Clock::FrameTime();
    if (sinceOver > blowSeconds) cam->fieldOfView = Lerp(cam->fieldOfView, std::min(near, cam->fieldOfView), ease);
    // He is seen above the sums of his run and below the purse.
    constexpr float purse = 0.14f;  // of half the height
    const auto* page = ResultScreenManager::Instance();
    lift = Lerp(lift, page && page->FreeHeight() < 1 ? 1 - page->FreeHeight() - purse : -headroom, ease);
    cameraTrans->Turn({std::atan(lift * std::tan(cam->fieldOfView / 2 * ToRadians)) / ToRadians, 0, 0});
}

DESCRIBE(TriggerCamera, Component) {
    FIELDS(cameraTrans, spectacle, shownHeight, headroom);
    OPERATIONS(ForceTriggerCamera);
}
