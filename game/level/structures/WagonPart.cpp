/*
 * Turns a wagon part from a trigger into a solid, freely moving body without a parent when a solid
 * collider enters it.
 */
#include "game/level/structures/WagonPart.h"

#include "engine/physics/Body.h"
#include "game/core/flow/GameManager.h"

using namespace engine;

void WagonPart::OnStart() {
    if (auto* shape = Get<Collider>()) shape->isTrigger = true;
}

void WagonPart::OnTriggerEnter(Collider& other) {
    if (other.isTrigger) return;
    auto* shape = Get<Collider>();
    // The touch leaves the flag as it is, so this holds for whatever arrives before gameplay, not
    // just the first.
    if (firstTriggerEnter && !GameManager::inGameplay) return Collider::IgnorePair(shape, &other);
    if (shape) shape->isTrigger = false;
    if (auto* body = Get<Body>()) body->kinematic = false;
    Host()->SetParent(nullptr);
}

DESCRIBE(WagonPart, Component) {
    FIELDS(firstTriggerEnter);
}
