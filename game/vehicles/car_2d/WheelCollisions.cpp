#include "game/vehicles/car_2d/WheelCollisions.h"

#include "game/vehicles/car_2d/CarController.h"

using namespace engine;

/// What is switched off or destroyed under the wheel leaves it without a call: only what keeps touching counts.
void WheelCollisions::OnPhysicsStep() {
    IsTouching = std::exchange(wasTouched, false);
}

CarController* WheelCollisions::Touch() {
    if (!IsActive) return nullptr;
    IsTouching = wasTouched = true;
    return CarController::Instance();
}

void WheelCollisions::OnContactEnter2D(const Contact2D& contact) {
    if (CarController* car = Touch()) car->OnWheelCollisionEnter2D(contact);
}

void WheelCollisions::OnContactStay2D(const Contact2D& contact) {
    if (CarController* car = Touch()) car->OnWheelCollisionStay2D(contact);
}

/// Comes after the calls of all that still touches.
void WheelCollisions::OnContactExit2D(const Contact2D&) {
    if (IsActive) IsTouching = wasTouched;
}

DESCRIBE(WheelCollisions, Component) {}
