/*
 * Reacts to colliders on the car's layer, by trigger or by contact. The first entry and the first
 * contact each start a push, which adds velocity to the listed bodies every frame until a delayed
 * call ends it. Entries are also counted, so that the game-over flags in CarController go up with
 * the first shape inside and down with the last one out. The scene events come once, while the
 * flags follow each visit.
 */
#include "game/core/utils/Collider2DTriggerEvent.h"

#include "engine/physics2d/Contact2D.h"
#include "game/vehicles/car_2d/CarController.h"

using namespace engine;

int Collider2DTriggerEvent::CarLayer() {
    if (carLayer < 0) carLayer = Layers::Number(carLayerName);
    return carLayer;
}

void Collider2DTriggerEvent::OnCreate() {
    for (ParticleSystem* particles : velocityParticles)
        if (particles) {
            particles->playOnActivate = false;
            particles->Stop();
        }
}

void Collider2DTriggerEvent::OnTriggerEnter2D(Collider2D& other) {
    if (other.Host()->layer != CarLayer()) return;
    if (!std::exchange(wasEnter, true)) {
        StartPush();
        TriggerEnterEvent.Raise();
    }
    // A car of three shapes enters three times; only the step from 0 to 1 sets the flags.
    if (enterCount++ == 0) SuspendGameOver(true);
}

void Collider2DTriggerEvent::OnTriggerExit2D(Collider2D& other) {
    if (other.Host()->layer != CarLayer()) return;
    if (!std::exchange(wasExit, true)) TriggerExitEvent.Raise();
    // An exit without a counted entry must not make the count negative, or the next entry would
    // miss 0.
    enterCount = std::max(enterCount - 1, 0);
    if (enterCount == 0) SuspendGameOver(false);
}

void Collider2DTriggerEvent::OnContactEnter2D(const Contact2D& contact) {
    if (contact.other->Host()->layer != CarLayer() || std::exchange(wasCollisionEnter, true)) return;
    StartPush();
    CollisionEnterEvent.Raise();
}

void Collider2DTriggerEvent::SuspendGameOver(bool on) {
    const auto change = [on](bool isWanted, Static<bool>& flag, const Event<bool>& event) {
        // The flags are static and shared by all volumes, so the event is raised only on a real
        // change.
        if (!isWanted || flag == on) return;
        flag = on;
        event.Raise(on);
    };
    change(ignoreGameOverVelocity, CarController::IgnoreGameOverVelocity, IgnoreGameOverVelocityEvent);
    change(ignoreGameOverUpsideDown, CarController::IgnoreGameOverUpsideDown, IgnoreGameOverUpsideDownEvent);
}

void Collider2DTriggerEvent::StartPush() {
    if (rigidToAddVelocity.empty()) return;
    for (Body2D* body : rigidToAddVelocity)
        if (body) {
            // Bodies may rest unsimulated until now; they stay dynamic after the push.
            body->simulated = true;
            body->type = Body2D::Type::Dynamic;
        }
    addingVelocity = true;
    for (ParticleSystem* particles : velocityParticles)
        if (particles) particles->Play();
    // The stop of an earlier push would cut this one short: with 10 s, an entry at 0 s and a
    // contact at 4 s push until 14 s.
    CancelCalls(&Collider2DTriggerEvent::StopPush);
    CallAfter(std::max(velocityAddTime, 0.02f), &Collider2DTriggerEvent::StopPush);
}

void Collider2DTriggerEvent::StopPush() {
    addingVelocity = false;
    for (ParticleSystem* particles : velocityParticles)
        if (particles) particles->Stop();
}

void Collider2DTriggerEvent::OnUpdate() {
    if (!addingVelocity) return;
    for (Body2D* body : rigidToAddVelocity) {
        if (!body) continue;
        const Vector2 velocity = body->Velocity();
        // Both components have to be below their limits: at 10 and 10, a body at (3, 12) gains
        // nothing.
        if (velocity.x < velocityLimit.x && velocity.y < velocityLimit.y)
            body->SetVelocity(velocity + body->Host()->Up().XY() * velocityLocalAddSpeed);
    }
}

DESCRIBE(Collider2DTriggerEvent, Component) {
    FIELDS(TriggerEnterEvent, TriggerExitEvent, CollisionEnterEvent, ignoreGameOverVelocity, ignoreGameOverUpsideDown,
           rigidToAddVelocity, velocityAddTime, velocityLocalAddSpeed, velocityLimit, velocityParticles);
}
