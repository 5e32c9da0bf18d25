/*
 * Maps an upgrade level to its share of the range from minUpgradeLvl to maxUpgradeLvl, bends the
 * share with the curve and blends between two velocities. OnStart hands over the camera offsets at
 * once, while torque is set when the start-game event arrives.
 */
#include "game/core/levels/LevelUpgrades.h"

#include "game/economy/upgrades/CarParameterManager.h"
#include "game/vehicles/cameras/CameraMove.h"
#include "game/vehicles/car/RearWheelDrive.h"
#include "game/vehicles/car/VehicleEvents.h"

using namespace engine;

void LevelUpgrades::OnCreate() {
    Ins = this;
}

void LevelUpgrades::OnStart() {
    if (CameraMove* camera = CameraMove::Instance()) {
        if (changeCameraDeltaVector1) camera->deltaVector1 = DeltaVector1;
        if (changeCameraDeltaVector2) camera->deltaVector2 = DeltaVector2;
    }
    if (changeVehicleTorque) VehicleEvents::OnStartGameEvent.Subscribe(this, &LevelUpgrades::OnStartGame);
}

void LevelUpgrades::OnStartGame() {
    auto* upgrades = CarParameterManager::Instance();
    if (!changeVehicleTorque || !upgrades) return;
    // Clamped so that upgrades outside the range can't push the torque past minMaxTorque.
    const float share = Clamp01(ShareOfRange(upgrades->MaxUpgradesLvl()));
    RearWheelDrive::SetMaxTorque(Lerp(minMaxTorque.x, minMaxTorque.y, share));
}

float LevelUpgrades::ShareOfRange(float upgradeLevel) const {
    // The zero case is answered first, so equal limits don't lead to 0 / 0 at that level. With
    // limits 10 and 30, level 15 gives 5 / 20 = 0.25 and level 40 gives 1.5.
    const float above = upgradeLevel - minUpgradeLvl;
    return above == 0 ? 0 : above / (maxUpgradeLvl - minUpgradeLvl);
}

Vector3 LevelUpgrades::GetStartingVelocity(float upgradeLevel) const {
    return Lerp(startVelocityMin, startVelocityMax, curve.Evaluate(ShareOfRange(upgradeLevel)));
}

Vector3 LevelUpgrades::GetFlyingVelocity(float upgradeLevel) const {
    return Lerp(flyingVelocityMin, flyingVelocityMax, curve.Evaluate(ShareOfRange(upgradeLevel)));
}

DESCRIBE(LevelUpgrades, Component) {
    FIELDS(minUpgradeLvl, maxUpgradeLvl, startVelocityMin, startVelocityMax, flyingVelocityMin, flyingVelocityMax,
           curve, noLandingAnimation, ragdollHitEndDelay, showResultAfterSkip, changeCameraDeltaVector1, DeltaVector1,
           changeCameraDeltaVector2, DeltaVector2, changeVehicleTorque, minMaxTorque);
}
