/*
 * Turns a touch by something on the car's layer, as trigger or as solid contact, into a star
 * result. Depending on its settings it raises the shared count itself or leaves the scoring to
 * FinishFlag2D through a static event.
 */
#include "game/vehicles/track_2d/FinishFlagTrigger2D.h"

#include "engine/physics2d/Contact2D.h"
#include "game/vehicles/car_2d/CarController.h"
#include "game/vehicles/track_2d/FinishFlag2D.h"

using namespace engine;

void FinishFlagTrigger2D::OnCreate() {
    FinishFlag2D::ReachedStars = 0;
}

void FinishFlagTrigger2D::OnTriggerEnter2D(Collider2D& other) {
    TakeHit(other);
}
void FinishFlagTrigger2D::OnContactEnter2D(const Contact2D& contact) {
    TakeHit(*contact.other);
}

void FinishFlagTrigger2D::TakeHit(const Collider2D& other) {
    if (other.Host()->layer == CarController::CarLayerValue()) FlagHitted();
}

void FinishFlagTrigger2D::FlagHitted() {
    // Only the counting mode is limited to one hit; the other modes raise their events again on
    // each hit.
    if (increaseStarsCount && wasHitted) return;
    wasHitted = true;
    if (increaseStarsCount)
        FinishFlag2D::ReachedStars = std::min(FinishFlag2D::ReachedStars + 1, 3);
    else if (forceReachStars < 1)
        OnFlagHittedEvent.Raise();
    else
        OnFlagForceStarsEvent.Raise(forceReachStars);
    OnFlagHitEvent.Raise();
}

DESCRIBE(FinishFlagTrigger2D, Component) {
    FIELDS(increaseStarsCount, forceReachStars, OnFlagHitEvent);
    OPERATIONS(FlagHitted);
}
