/*
 * Swaps the cheap model for the shutter when the current vehicle is nearer than the switch
 * distance. The component stays disabled until gameplay starts, measures in its updates, and
 * disables itself again after the swap.
 */
#include "game/level/structures/ShutterObjectHelper.h"

#include "game/core/flow/GameManager.h"
#include "game/vehicles/CurrentVehicle.h"
#include "game/vehicles/car/RearWheelDrive.h"

using namespace engine;

void ShutterObjectHelper::OnCreate() {
    if (auto* game = GameManager::Instance())
        game->OnGameplayStart.Subscribe(this, &ShutterObjectHelper::HandleGameplayStart);
    ShowParts(false);
    SetEnabled(false);
}

void ShutterObjectHelper::OnUpdate() {
    const RearWheelDrive* vehicle = CurrentVehicle();
    // Without a vehicle or its body the next update tries again.
    if (!vehicle || !vehicle->rigid || Distance(Position(), vehicle->rigid->Position()) >= switchDistance) return;
    ShowParts(true);
    SetEnabled(false);
}

void ShutterObjectHelper::ShowParts(bool on) {
    if (simpleObject) simpleObject->SetActive(!on);
    if (shutterObject) shutterObject->SetActive(on);
}

DESCRIBE(ShutterObjectHelper, Component) {
    FIELDS(simpleObject, shutterObject, switchDistance);
}
