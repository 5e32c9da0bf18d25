/*
 * Hides the host at the start and decides at the start of gameplay whether it shows. A host that
 * stays dark also leaves its parent, so it no longer moves with the vehicle.
 */
#include "game/vehicles/car/CarLights.h"

#include "game/core/flow/GameManager.h"
#include "game/core/levels/LevelSelectController.h"
#include "game/core/picture/QualityManager.h"

using namespace engine;

void CarLights::OnStart() {
    if (auto* game = GameManager::Instance()) game->OnGameplayStart.Subscribe(this, &CarLights::GameplayStarted);
    Host()->SetActive(false);
}

void CarLights::GameplayStarted() {
    auto* levels = LevelSelectController::Instance();
    const bool on = levels && levels->IsCarLightsEnabled() && QualityManager::HqEnabled();
    Host()->SetActive(on);
    if (!on) Host()->SetParent(nullptr);
}

DESCRIBE(CarLights, Component) {}
