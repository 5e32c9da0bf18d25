/*
 * Sets how far shadows are drawn: near at the start, far once gameplay begins. The dynamic variant
 * goes far on every device and back to near when the game ends. The other goes through Enable,
 * which acts once and asks for high quality and enough memory. The activator calls the same Enable
 * when its scene starts.
 */
#include "game/core/picture/ShadowDistanceController.h"

#include "engine/render/Quality.h"
#include "game/core/flow/GameManager.h"
#include "game/core/picture/QualityManager.h"
#include "game/vehicles/car/VehicleEvents.h"

using namespace engine;

void ShadowDistanceController::OnCreate() {
    if (!overrideMain) return;
    // The whole object of each controller without the flag goes, with whatever else it carries.
    for (ShadowDistanceController* other : FindAll<ShadowDistanceController>())
        if (!other->overrideMain) Destroy(other->Host());
}

void ShadowDistanceController::OnStart() {
    Quality::shadowDistance = minShadowDistance;
    VehicleEvents::OnDoEndGameEvent.Subscribe(this, &ShadowDistanceController::GameEnded);
    if (GameManager* game = GameManager::Instance())
        game->OnGameplayStart.Subscribe(this, &ShadowDistanceController::GameplayStarted);
}

void ShadowDistanceController::GameplayStarted() {
    if (variant2DynamicShadows)
        Quality::shadowDistance = maxShadowDistance;
    else
        Enable();
}

void ShadowDistanceController::GameEnded() {
    if (variant2DynamicShadows) Quality::shadowDistance = minShadowDistance;
}

void ShadowDistanceController::Enable() {
    if (variant2DynamicShadows || std::exchange(isActive, true)) return;
    const bool isStrong = !QualityManager::IsAndroidWithRam4GB() && !QualityManager::IsAndroidWithRam6GB();
    // Quality is read only at this one moment, so a later switch doesn't change the distance.
    if (QualityManager::HqEnabledStatic && isStrong) Quality::shadowDistance = maxShadowDistance;
}

void ShadowDistanceActivator::OnStart() {
    if (auto* controller = FindFirst<ShadowDistanceController>()) controller->Enable();
}

DESCRIBE(ShadowDistanceController, Component) {
    FIELDS(minShadowDistance, maxShadowDistance, variant2DynamicShadows, overrideMain);
}
DESCRIBE(ShadowDistanceActivator, Component) {}
