/*
 * Fades a shadow sprite by its vertical distance from a height taken once: at the owner's first
 * OnEnableEvent, which CarType raises after placing the vehicle, or at creation without an owner.
 */
#include "game/racing/match/CarShadow.h"

#include "game/racing/match/CarType.h"

using namespace engine;

void CarShadow::OnCreate() {
    sprite = Get<SpriteRenderer>();
    if (!sprite) return SetEnabled(false);
    owner = Above<CarType>();
    if (!owner) return SetUp();
    owner->OnEnableEvent.Subscribe(this, &CarShadow::SetUp);
}

void CarShadow::SetUp() {
    if (owner) owner->OnEnableEvent.Unsubscribe(this, &CarShadow::SetUp);
    color = sprite->color;
    height = Position().y;
    isReady = true;
}

void CarShadow::OnUpdate() {
    if (!isReady) return;
    sprite->color = color;
    // With the default of 1.5, a distance of 0.75 m gives alpha 0.5.
    sprite->color.a = 1 - Clamp01(std::fabs(Position().y - height) / distanceToDisableShadow);
}

DESCRIBE(CarShadow, Component) {
    FIELDS(distanceToDisableShadow);
}
