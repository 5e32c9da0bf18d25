/*
 * Small volumes that act on what enters, stays in or leaves them: they ease a body's drag or
 * rotation, switch objects off, raise events, play an animation or keep a count on the vehicle.
 * The stay handlers work bit by bit with the step time, the others once per entry or exit.
 * TriggerEvent alone keeps a routine running after the entry.
 */
#include "engine/physics2d/Collider2D.h"
#include "engine/render/Renderer.h"
#include "game/level/PlayerTests.h"
#include "game/level/volumes/SetParametersTrigger.h"
#include "game/level/volumes/ShowParticleTrigger.h"
#include "game/level/volumes/TrapAnim.h"
#include "game/level/volumes/TriggerDisableObject.h"
#include "game/level/volumes/TriggerEvent.h"
#include "game/level/volumes/TriggerListener.h"
#include "game/level/volumes/TriggerPhysics.h"
#include "game/level/volumes/TriggerVehicleRotation.h"
#include "game/level/volumes/UndestroyTrigger.h"
#include "game/vehicles/slingshot/CarSlingshotController.h"
#include "game/vehicles/slingshot/SceneCar2D.h"

using namespace engine;

// A medium

void TriggerPhysics::OnTriggerStay(Collider& other) {
    Body* body = other.AttachedBody();
    if (!body) return;
    // With a step of 0.02 s the share is 0.1: a drag of 0 on its way to 10 becomes 1, then 1.9.
    const float share = Clock::StepTime() * 5;
    body->drag = Lerp(body->drag, targetDrag, share);
    // A negative target leaves the angular drag alone.
    if (angularTargetDrag >= 0) body->angularDrag = Lerp(body->angularDrag, angularTargetDrag, share);
}

// A direction

void TriggerVehicleRotation::OnTriggerStay(Collider& other) {
    if (!IsOnCarLayer(other) || !other.AttachedBody()) return;
    const RearWheelDrive* vehicle = VehicleOf(other);
    Body* body = vehicle ? vehicle->Get<Body>() : nullptr;
    if (!body) return;
    // The share is the bare step time, so the vehicle turns gently: 0.02 s covers a fiftieth of
    // what remains.
    body->TurnTo(Blend(body->Rotation(), Rotation(), Clock::StepTime()));
    body->SetSpin(Lerp(body->Spin(), Vector3::Zero, Clock::StepTime()));
}

// An end of things

void TriggerDisableObject::OnTriggerEnter(Collider& other) {
    (selfDisabe ? Host() : other.Host())->SetActive(false);
}

void TriggerDisableObject::OnTriggerEnter2D(Collider2D& other) {
    sc = other.Get<SceneCar2D>();
    csc = other.Above<CarSlingshotController>();
    // Here the volume itself goes, and only for a car; other colliders leave it in place.
    if (selfDisabe) {
        if (sc || csc) Host()->SetActive(false);
        return;
    }
    if (sc) sc->DestroyCar();
    if (csc) {
        // The controller may sit above the collider, so its whole object goes, and the collider's
        // own object is not switched separately.
        csc->Host()->SetActive(false);
        return csc->TryGameOver();
    }
    other.Host()->SetActive(false);
}

// Events

void TriggerEvent::OnStart() {
    if (auto* renderer = Get<Renderer>(); renderer && disableRenderer) renderer->SetEnabled(false);
}

void TriggerEvent::OnTriggerEnter(Collider& other) {
    if (!triggered && layerMask.Has(other.Host()->layer)) DoTrigger();
}

void TriggerEvent::DoTrigger() {
    // Set before the event is raised, so an entry caused by a listener finds the volume used up.
    // DoTrigger itself does not look at the flag: a direct call raises the events again.
    if (onlyOnce) triggered = true;
    OnTriggerEnterEvent.Raise();
    // A new trigger restarts the wait: with a delay of 2 s, entries at 0 and 1 s give one late
    // event, at 3 s.
    StopRoutines();
    StartRoutine(RaiseLater());
}

Routine TriggerEvent::RaiseLater() {
    co_await RealSeconds(eventDelay);
    OnTriggerEnterEventWithDelay.Raise();
}

void TriggerListener::OnTriggerEnter(Collider& other) {
    if (!other.isTrigger) OnTriggerEnterHandle.Raise();
}

void TrapAnim::OnTriggerEnter(Collider& other) {
    if (anim && VehicleOf(other)) anim->Play();
}

// Protection

void UndestroyTrigger::OnStart() {
    if (auto* renderer = Get<Renderer>()) renderer->SetEnabled(false);
}

void UndestroyTrigger::OnTriggerEnter(Collider& other) {
    // A count rather than a flag: in two overlapping volumes it stands at 2, and leaving one still
    // keeps it at 1.
    if (RearWheelDrive* vehicle = VehicleOf(other)) ++vehicle->undestroyableSemafor;
}

void UndestroyTrigger::OnTriggerExit(Collider& other) {
    // An exit without a counted entry must not take the count below zero.
    if (RearWheelDrive* vehicle = VehicleOf(other); vehicle && vehicle->undestroyableSemafor > 0)
        --vehicle->undestroyableSemafor;
}

DESCRIBE(SetParametersTrigger, Component) {
    FIELDS(OnTriggeredEvent);
    OPERATIONS(TriggerNow);
}
DESCRIBE(ShowParticleTrigger, Component) {}
DESCRIBE(TriggerPhysics, Component) {
    FIELDS(targetDrag, angularTargetDrag);
}
DESCRIBE(TriggerVehicleRotation, Component) {}
DESCRIBE(TriggerDisableObject, Component) {
    FIELDS(selfDisabe);
}
DESCRIBE(TriggerEvent, Component) {
    FIELDS(OnTriggerEnterEvent, OnTriggerEnterEventWithDelay, eventDelay, layerMask, onlyOnce, disableRenderer);
    OPERATIONS(DoTrigger);
}
DESCRIBE(TriggerListener, Component) {}
DESCRIBE(TrapAnim, Component) {}
DESCRIBE(UndestroyTrigger, Component) {}
