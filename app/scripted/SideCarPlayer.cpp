/*
 * Decides anew in each frame whether the finger is down, from the wheels, the tilt of the car and
 * whether it has arrived.
 */
#include "app/scripted/SideCarPlayer.h"

#include "app/scripted/Steps.h"
#include "game/vehicles/car_2d/CarController.h"
#include "game/vehicles/triggers/FinishTrigger.h"

namespace scripted {

static bool HasArrived(const CarController& car) {
    const bool isStuck = car.MyVelocity().Length() < 1 && !CarController::IgnoreGameOverVelocity;
    return FinishTrigger::IsDone || (car.AfterJumpDelay() && isStuck);
}

/// On the ground a finger drives; in the air it lifts the nose.
static bool WantsFinger(const CarController& car) {
    // Until the jump delay is over the car is treated as grounded, and only the finish can lift
    // the finger.
    if (!car.AfterJumpDelay() || car.AnyWheelsTouchingSomething()) return !HasArrived(car);
    return car.Host()->Up().x > 0;
}

void SideCarPlayer::Drive() {
    const auto* car = CarController::Instance();
    if (car && WantsFinger(*car))
        Touch({5, 5});
    else
        Release();
    Frame();
}

}  // namespace scripted
