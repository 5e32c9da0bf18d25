/*
 * Sets a body's horizontal velocity along a sine around its starting x and leaves the vertical
 * velocity to physics. It switches itself off once the car on the same object is broken.
 */
#include "game/vehicles/slingshot/DrivingCar2D.h"

#include "engine/core/Clock.h"
#include "engine/physics2d/Body2D.h"
#include "game/vehicles/slingshot/SceneCar2D.h"

using namespace engine;

void DrivingCar2D::OnStart() {
    middle = Position().x;
}

void DrivingCar2D::OnUpdate() {
    if (Get<SceneCar2D>()->IsDestroyed()) return SetEnabled(false);
    driven += Clock::FrameTime();
    constexpr float correction = 3;  // share of what it is off its way, per second
    const float turn = 2 * Pi * driven / time;
    const float offWay = middle + range * std::sin(turn) - Position().x;
    auto* body = Get<Body2D>();
    // The cosine is the slope of the sine way: range 5 and time 5 give about 6.3 metres per second
    // in the middle.
    body->SetVelocity({range * 2 * Pi / time * std::cos(turn) + correction * offWay, body->Velocity().y});
}

DESCRIBE(DrivingCar2D, Component) {
    FIELDS(range, time);
}
