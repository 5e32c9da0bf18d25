/*
 * Bounces a car that is falling: the trigger replaces its velocity, levels it if wanted, enables
 * the cloth's animation and plays a sound.
 */
#include "game/vehicles/track_2d/Trampoline2D.h"

#include "engine/physics2d/Collider2D.h"
#include "game/core/audio/PlaySfx.h"
#include "game/core/ui/AnimatedObject.h"
#include "game/vehicles/car_2d/CarController.h"

using namespace engine;

void Trampoline2D::OnTriggerEnter2D(Collider2D& other) {
    auto* car = other.Above<Car2D>();
    if (!car || !car->IsEnabled() || car->MyVelocity().y >= 0) return;
    // A car at 30 leaves at 18 with paceKept 0, and at 24 with 0.8.
    car->SetMyVelocity({std::max(forwardSpeed, paceKept * car->MyVelocity().x), upSpeed});
    if (auto* jumper = turnsLevel ? other.Above<CarController>() : nullptr) jumper->TurnLevel();
    if (auto* cloth = Below<AnimatedObject>()) cloth->Enable();
    PlaySfx(SfxManager::ClipType::bounceCartoon);
}

DESCRIBE(Trampoline2D, Component) {
    FIELDS(upSpeed, forwardSpeed, paceKept, turnsLevel);
}
