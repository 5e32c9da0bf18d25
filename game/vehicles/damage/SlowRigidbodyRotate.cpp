#include "game/vehicles/damage/SlowRigidbodyRotate.h"

#include "game/vehicles/damage/RigidEventSender.h"

using namespace engine;

void SlowRigidbodyRotate::OnCreate() {
    rigid = Above<Body>();
    if (!rigid) return Destroy(this);
    collider = Get<Collider>();
    IsRigidSlowed = false;
    defaultAngularDrag = rigid->angularDrag;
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
    rigid->angularDrag = defaultAngularDrag * 10;
    while (Clock::Time() <= TimeToEndSlowingRotate) co_await NextFrame();
    rigid->angularDrag = defaultAngularDrag;
    IsRigidSlowed = false;
}

void SlowRigidbodyRotate::OnDisable() {
    if (!rigid) return;
    StopRoutine(SlowingCoroutineName);
    IsRigidSlowed = false;
    rigid->angularDrag = defaultAngularDrag;
}

void SlowRigidbodyRotate::OnDestroy() {
    if (rigidEvents) rigidEvents->OnCollisionEnterEvent.Unsubscribe(this, &SlowRigidbodyRotate::OnCollisionEnterEvent);
}

DESCRIBE(SlowRigidbodyRotate, engine::Component) {}
