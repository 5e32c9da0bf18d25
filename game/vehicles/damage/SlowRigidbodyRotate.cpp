#include "game/vehicles/damage/SlowRigidbodyRotate.h"

#include "game/vehicles/damage/RigidEventSender.h"

using namespace engine;

void SlowRigidbodyRotate::OnCreate() {
    rigid = Above<Body>();
    if (!rigid) return Destroy(this);
    collider = Get<Collider>();
    IsRigidSlowed = false;
    rigidEvents = rigid->Host()->GetOrAdd<RigidEventSender>();
    rigidEvents->OnCollisionEnterEvent.Subscribe(this, &SlowRigidbodyRotate::OnCollisionEnterEvent);
}

void SlowRigidbodyRotate::OnCollisionEnterEvent(Collider* hit) {
    if (!collider || hit != collider) return;
    TimeToEndSlowingRotate = Clock::Time() + 1.5;
    if (!IsRigidSlowed) StartRoutine(RigidSlowCoroutine(), SlowingCoroutineName);
}

Routine SlowRigidbodyRotate::RigidSlowCoroutine() {
    IsRigidSlowed = true;
    SlowDown();
    while (Clock::Time() <= TimeToEndSlowingRotate) co_await NextFrame();
    LetSpin();
    IsRigidSlowed = false;
}

/// Only now does the body have its own drag: a vehicle is created with a high one that holds it on the start spot.
void SlowRigidbodyRotate::SlowDown() {
    if (slowedAngularDrag) return;
    defaultAngularDrag = rigid->angularDrag;
    slowedAngularDrag = rigid->angularDrag = defaultAngularDrag * 10;
}

void SlowRigidbodyRotate::LetSpin() {
    // Water, for one, may have given it another drag meanwhile.
    if (slowedAngularDrag == rigid->angularDrag) rigid->angularDrag = defaultAngularDrag;
    slowedAngularDrag.reset();
}

void SlowRigidbodyRotate::OnDisable() {
    if (!rigid) return;
    StopRoutine(SlowingCoroutineName);
    IsRigidSlowed = false;
    LetSpin();
}

DESCRIBE(SlowRigidbodyRotate, engine::Component) {}
