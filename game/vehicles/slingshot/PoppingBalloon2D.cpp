/*
 * Measures in each frame how far the flying shot is from the balloon and, within reach, swaps the
 * skin for the burst and drops the car above it.
 */
#include "game/vehicles/slingshot/PoppingBalloon2D.h"

#include "game/level/slingshot/SlingshotController.h"
#include "game/vehicles/slingshot/SceneCar2D.h"

using namespace engine;

void PoppingBalloon2D::OnUpdate() {
    auto* slingshot = SlingshotController::Instance();
    CarSlingshotController* shot = slingshot ? slingshot->CurrentCar() : nullptr;
    if (!shot || !shot->IsFlying() || Distance(shot->MyPosition().XY(), Position().XY()) > reach) return;
    // Going off first makes this happen once.
    SetEnabled(false);
    if (skin) skin->SetActive(false);
    if (burst) burst->SetActive(true);
    if (auto* car = Above<SceneCar2D>()) car->Drop();
}

DESCRIBE(PoppingBalloon2D, Component) {
    FIELDS(reach, skin, burst);
}
