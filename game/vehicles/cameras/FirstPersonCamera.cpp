/*
 * Puts a camera on the rider as soon as a car is selected, in the editor and with ENABLE set.
 * Updates stay off until then, and act only once the ragdoll is enabled.
 */
#include "game/vehicles/cameras/FirstPersonCamera.h"

#include "engine/device/Device.h"
#include "game/characters/ragdoll/RagdollController.h"

using namespace engine;

void FirstPersonCamera::OnStart() {
    if (ENABLE && Device::facts.inEditor) {
        cam = Get<Camera>();
        NewCarCounterManager::SelectedCarEvent.Subscribe(this, &FirstPersonCamera::HandleSelectedCarEvent);
    }
    SetEnabled(false);
}

void FirstPersonCamera::HandleSelectedCarEvent(const NewCarCounterManager::CarSettings&) {
    ragdollController = FindFirst<RagdollController>();
    if (!ragdollController) return;
    Host()->SetParent(ragdollController->Host());
    Host()->SetLocalPose(startPosition, Quaternion::Euler(startRotationEuler));
    cam->SetEnabled(true);
    SetEnabled(true);
}

void FirstPersonCamera::OnUpdate() {
    if (!ragdollController || !ragdollController->ragdollEnabled) return;
    // Done once: a near plane this close keeps things right before the eye from being cut away.
    if (allowChangeCam) cam->nearPlane = 0.01f;
    allowChangeCam = false;
    // Eases by a share of the remaining way, so the movement slows down as it arrives.
    Host()->SetLocalPosition(Lerp(Host()->LocalPosition(), physicEnabledPosition, 4 * Clock::FrameTime()));
}

DESCRIBE(FirstPersonCamera, Component) {
    FIELDS(ENABLE, startPosition, startRotationEuler, physicEnabledPosition);
}
