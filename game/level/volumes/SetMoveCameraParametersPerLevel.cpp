#include "game/level/volumes/SetMoveCameraParametersPerLevel.h"

#include "game/core/flow/GameManager.h"
#include "game/vehicles/cameras/CameraMove.h"

using namespace engine;
using Self = SetMoveCameraParametersPerLevel;

static void SetCameraRotation(const Vector3& angles) {
    if (auto* camera = CameraMove::Instance()) camera->flyingAndLandingTargetRotationEuler = angles;
}

bool Self::CustomForVehicles::TryUse(const std::string& vehicleName) const {
    if (std::ranges::find(vehicles, vehicleName) == vehicles.end()) return false;
    SetCameraRotation(flyingAndLandingTargetRotationEuler);
    return true;
}

void Self::OnStart() {
    if (!itsFromVehicle && !useAfterVehicle) return SetCameraFlyingAndLandingTargetRotation();
    if (auto* game = GameManager::Instance())
        game->OnGameplayStart.Subscribe(this, &Self::SetCameraFlyingAndLandingTargetRotation);
}

void Self::SetCameraFlyingAndLandingTargetRotation() {
    if (auto* game = GameManager::Instance())
        game->OnGameplayStart.Unsubscribe(this, &Self::SetCameraFlyingAndLandingTargetRotation);
    if (useAfterVehicle) {
        useAfterVehicle = false;
        return CallAfter(0.01, &Self::SetCameraFlyingAndLandingTargetRotation);
    }
    auto* roster = NewCarCounterManager::Instance();
    const std::string name = roster && !customPerVehicles.empty() ? roster->SelectedCarSettings().name : "";
    const auto fits = [&name](const CustomForVehicles& custom) { return custom.TryUse(name); };
    if (!std::ranges::any_of(customPerVehicles, fits)) SetCameraRotation(flyingAndLandingTargetRotationEuler);
}

DESCRIBE(SetMoveCameraParametersPerLevel::CustomForVehicles) {
    FIELDS(vehicles, flyingAndLandingTargetRotationEuler);
}
DESCRIBE(SetMoveCameraParametersPerLevel, Component) {
    FIELDS(itsFromVehicle, useAfterVehicle, flyingAndLandingTargetRotationEuler, customPerVehicles);
}
