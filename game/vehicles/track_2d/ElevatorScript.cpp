/*
 * Keeps a car from lagging behind a rising platform. The trigger callbacks remember one car
 * collider and enable the component only while it is inside; OnUpdate then compares the platform's
 * climb with the car's upward velocity.
 */
#include "game/vehicles/track_2d/ElevatorScript.h"

#include "engine/core/Clock.h"
#include "game/vehicles/car_2d/CarController.h"

using namespace engine;

void ElevatorScript::OnStart() {
    coll2D = Get<Collider2D>();
    SetEnabled(false);
}

void ElevatorScript::OnTriggerEnter2D(Collider2D& other) {
    if (isForceDisabled || carShape) return;
    if (other.Host()->layer != CarController::CarLayerValue() || !other.Above<CarController>())
        return Collider2D::IgnorePair(coll2D, &other);
    carShape = &other;
    lastHeight = targetTransPosY->Position().y;
    SetEnabled(true);
}

void ElevatorScript::OnTriggerExit2D(Collider2D& other) {
    if (carShape == &other) LetGo();
}

void ElevatorScript::LetGo() {
    carShape = nullptr;
    SetEnabled(false);
}

void ElevatorScript::ForceDisableTrigger() {
    isForceDisabled = true;
    LetGo();
}

void ElevatorScript::OnUpdate() {
    const float height = targetTransPosY->Position().y;
    const float risen = height - std::exchange(lastHeight, height);
    const float frameTime = Clock::FrameTime();
    auto* car = carShape ? carShape->Above<CarController>() : nullptr;
    if (!car || risen <= 0 || frameTime <= 0) return;
    // Only the shortfall is pushed. A climb of 0.1 in 0.02 s is 5 per second, of which 4.375 is
    // wanted; a car rising at 3 gets 1.375.
    const float missing = risen / frameTime * 0.875f - car->MyVelocity().y;
    if (missing > 0) car->Push({0, missing});
}

DESCRIBE(ElevatorScript, Component) {
    FIELDS(targetTransPosY);
    OPERATIONS(ForceDisableTrigger);
}
