/*
 * Writes one rotation into the shared camera and takes it back when the component is destroyed.
 * OnStart either applies it at once or waits for OnGameplayStart; useAfterVehicle adds one more
 * short wait. The first entry of customPerVehicles that lists the selected car decides, otherwise
 * the component's own value. The change record holds the values before and after, which OnDestroy
 * needs to undo it.
 */
#include "game/level/volumes/SetMoveCameraParametersPerLevel.h"

#include "game/core/flow/GameManager.h"
#include "game/vehicles/cameras/CameraMove.h"

using namespace engine;

static void SetCameraRotation(const Vector3& angles) {
    if (auto* camera = CameraMove::Instance()) camera->flyingAndLandingTargetRotationEuler = angles;
}

bool SetMoveCameraParametersPerLevel::CustomForVehicles::TryUse(const std::string& vehicleName) const {
    if (std::ranges::find(vehicles, vehicleName) == vehicles.end()) return false;
    SetCameraRotation(flyingAndLandingTargetRotationEuler);
    return true;
}

void SetMoveCameraParametersPerLevel::OnStart() {
    if (!itsFromVehicle && !useAfterVehicle) return SetCameraFlyingAndLandingTargetRotation();
    if (auto* game = GameManager::Instance())
        game->OnGameplayStart.Subscribe(this,
                                        &SetMoveCameraParametersPerLevel::SetCameraFlyingAndLandingTargetRotation);
}

void SetMoveCameraParametersPerLevel::SetCameraFlyingAndLandingTargetRotation() {
    // Later starts of gameplay must not apply the rotation again.
    if (auto* game = GameManager::Instance())
        game->OnGameplayStart.Unsubscribe(this,
                                          &SetMoveCameraParametersPerLevel::SetCameraFlyingAndLandingTargetRotation);
    if (useAfterVehicle) {
        // Cleared before the delayed call, which would otherwise put itself off again and again.
        useAfterVehicle = false;
        return CallAfter(0.01, &SetMoveCameraParametersPerLevel::SetCameraFlyingAndLandingTargetRotation);
    }
    auto* roster = NewCarCounterManager::Instance();
    CameraMove* camera = CameraMove::Instance();
    // Read before anything below writes to the camera.
    const Vector3 before = camera ? camera->flyingAndLandingTargetRotationEuler : Vector3();
    const std::string name = roster && !customPerVehicles.empty() ? roster->SelectedCarSettings().name : "";
    const auto fits = [&name](const CustomForVehicles& custom) { return custom.TryUse(name); };
    // TryUse writes the rotation as well as testing the name, and any_of stops at the first hit,
    // so later entries cannot overwrite it.
    if (!std::ranges::any_of(customPerVehicles, fits)) SetCameraRotation(flyingAndLandingTargetRotationEuler);
    // A second run keeps the first old value: from 10 to 20 to 30, the undo goes back to 10.
    if (camera) change = {camera, change ? change->before : before, camera->flyingAndLandingTargetRotationEuler};
}

/// The camera outlives the level. What somebody else has changed meanwhile stays.
void SetMoveCameraParametersPerLevel::OnDestroy() {
    CameraMove* camera = change ? change->camera.Get() : nullptr;
    if (camera && camera->flyingAndLandingTargetRotationEuler == change->after)
        camera->flyingAndLandingTargetRotationEuler = change->before;
}

DESCRIBE(SetMoveCameraParametersPerLevel::CustomForVehicles) {
    FIELDS(vehicles, flyingAndLandingTargetRotationEuler);
}
DESCRIBE(SetMoveCameraParametersPerLevel, Component) {
    FIELDS(itsFromVehicle, useAfterVehicle, flyingAndLandingTargetRotationEuler, customPerVehicles);
}
