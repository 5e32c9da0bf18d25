/*
 * Reacts once when the car touches a piece, and passes the reaction on to related pieces. A piece
 * can leave the car's collisions, fade away, or both; touching an already triggered piece also
 * sets it off.
 */
#include "game/vehicles/track_2d/PartDisabler.h"

#include "game/vehicles/car_2d/Car2D.h"
#include "game/vehicles/car_2d/FadeAway.h"

using namespace engine;

void PartDisabler::OnStart() {
    coll2D = Get<Collider2D>();
    // Without a collider the piece counts as triggered from the start, so DoTrigger returns before
    // Disappear could use coll2D.
    if (!coll2D) wasTriggered = true;
}

static bool IsOfCar(const SceneObject& object) {
    return Layers::Mask({"car2D", "carPart2D"}).Has(object.layer);
}

void PartDisabler::OnTriggerEnter2D(Collider2D& other) {
    if (autoTrigger && IsOfCar(*other.Host())) DoTrigger();
}

void PartDisabler::OnContactEnter2D(const Contact2D& contact) {
    const SceneObject& touched = Touched(contact);
    const auto* piece = touched.Get<PartDisabler>();
    if (autoTrigger && (IsOfCar(touched) || (piece && piece->wasTriggered))) DoTrigger();
}

void PartDisabler::DoTrigger() {
    if (wasTriggered) return;
    // Set before the related pieces are called, so two that name each other do not recurse
    // endlessly.
    wasTriggered = true;
    if (disableCollisionWithCar) Host()->layer = Layers::Number("ignoreCarCollisions");
    if (disappearPart) StartRoutine(Disappear());
    for (PartDisabler* related : relatedObjects)
        if (related) related->DoTrigger();
}

Routine PartDisabler::Disappear() {
    const Ref<SpriteRenderer> sprite = Get<SpriteRenderer>();
    if (!sprite) {
        Host()->SetActive(false);
        co_return;
    }
    co_await RealSeconds(disappearPartDelay);
    // Made kinematic before its collider goes, or the piece would drop through the ground while
    // fading.
    if (Body2D* body = coll2D->AttachedBody()) body->type = Body2D::Type::Kinematic;
    coll2D->SetEnabled(false);
    co_await FadeAway(sprite);
}

DESCRIBE(PartDisabler, Component) {
    FIELDS(autoTrigger, disableCollisionWithCar, disappearPart, disappearPartDelay, relatedObjects);
    OPERATIONS(DoTrigger);
}
