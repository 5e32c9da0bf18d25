/*
 * Keeps the floe as a kinematic trigger until something with a body enters. Activate then makes it
 * a dynamic, solid body and pushes it away from the visitor. While it is active, OnUpdate sets its
 * height and watches for the end, and OnPhysicsStep slows it. Deactivate makes it kinematic again
 * at the water height.
 */
#include "game/level/water/SimpleIceFloe.h"

#include "engine/math/Random.h"

using namespace engine;

void SimpleIceFloe::OnCreate() {
    rb = Get<Body>();
    if (rb) {
        rb->kinematic = true;
        rb->useGravity = false;
    }
    if (autoSetWaterYAtAwake) waterY = Position().y;
    // Floes with different phases don't bob together.
    randomPhase = Random::Shared().Range(0.0f, 10.0f);
    col = Get<Collider>();
    if (!col) {
        Log::Error("[DUNMIR][BŁĄD] SimpleIceFloe requires a Collider component.");
        return SetEnabled(false);
    }
    col->isTrigger = true;
}

void SimpleIceFloe::OnTriggerEnter(Collider& other) {
    if (!active && other.AttachedBody()) Activate(*other.Host());  // the water around it is no ship
}

void SimpleIceFloe::Activate(const SceneObject& ship) {
    if (!rb || !col) return;
    active = true;
    startTime = Clock::Time();
    // Has to come before the push, as a kinematic body doesn't respond to forces.
    rb->kinematic = false;
    col->isTrigger = false;
    // Only the level part of the direction counts. A push of 2 on a mass of 4 gives 0.5 m/s.
    Vector3 away = Position() - ship.Position();
    away.y = 0;
    // At once: a push that waits for the next step would leave it resting in this frame, and that ends it.
    rb->SetVelocity(Normalized(away) * (pushForce / rb->mass));
    rb->AddTorque(Random::Shared().OnSphere() * randomTorque, ForceMode::Impulse);
}

void SimpleIceFloe::OnUpdate() {
    if (!active) return;
    // Height is set directly, while x and z are left to the physics.
    SetHeight(waterY + bobAmplitude * float(std::sin(Clock::Time() * bobSpeed + randomPhase)));
    if (Clock::Time() - startTime > lifeTime || rb->Velocity().Length() < sleepVelocity) Deactivate();
}

void SimpleIceFloe::OnPhysicsStep() {
    // With drag 2 and steps of 0.02 s, 96% of the velocity is kept per step. The clamp stops a
    // large drag from reversing the motion.
    if (active) rb->SetVelocity(rb->Velocity() * (1 - Clamp01(drag * Clock::StepTime())));
}

void SimpleIceFloe::Deactivate() {
    active = false;
    if (rb) rb->kinematic = true;
    SetHeight(waterY);
}

void SimpleIceFloe::SetHeight(float height) {
    const Vector3 place = Position();
    SetPosition({place.x, height, place.z});
}

DESCRIBE(SimpleIceFloe, Component) {
    FIELDS(autoSetWaterYAtAwake, waterY, pushForce, randomTorque, drag, bobAmplitude, bobSpeed, lifeTime,
           sleepVelocity);
    OPERATIONS(Deactivate);
}
