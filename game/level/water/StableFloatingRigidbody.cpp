/*
 * Floats a body on sample points. Trigger callbacks measure how deep each point is, and the next
 * OnPhysicsStep turns the readings into drag and lift and uses them up. That step also fetches the
 * current gravity and applies it, because the body's built-in gravity is off. With floatToSleep
 * set, a body at rest gets no forces, so that the engine can put it to sleep.
 */
#include "game/level/water/StableFloatingRigidbody.h"

#include "engine/physics/Physics.h"

using namespace engine;

void StableFloatingRigidbody::OnCreate() {
    body = Get<Body>();
    if (body) body->useGravity = false;
    // One reading per point, sized only here. The loops run over the readings, so buoyancyOffsets
    // must not become shorter afterwards.
    submergence.assign(buoyancyOffsets.size(), 0);
    // Applies to the two layers as a whole, not just to this body.
    Layers::SetCollide(Layers::Number("Default"), Layers::Number("Water"), true);
}

void StableFloatingRigidbody::OnTriggerEnter(Collider& other) {
    if (body && waterMask.Has(other.Host()->layer)) MeasureSubmergence();
}

void StableFloatingRigidbody::OnTriggerStay(Collider& other) {
    if (body && !body->IsSleeping()) OnTriggerEnter(other);
}

/// The surface is looked for from above each point. A ray that starts under water doesn't find it.
void StableFloatingRigidbody::MeasureSubmergence() {
    const Vector3 down = Normalized(gravity);
    for (size_t i = 0; i < submergence.size(); ++i) {
        const Vector3 above = Host()->PointToWorld(buoyancyOffsets[i]) - down * submergenceOffset;
        // With offset 0.5 and range 1, a surface level with the point is 0.5 away and gives 0.5;
        // one 0.2 m above it gives 0.7. The ray is a metre longer than the range so that a dry
        // point just above water still finds the surface: at 1.4 it reads -0.4, which Float skips,
        // whereas a miss can count as fully under.
        if (const auto surface = Physics::Ray(above, down, submergenceRange + 1, waterMask))
            submergence[i] = 1 - surface->distance / submergenceRange;
        else if (!safeFloating || Physics::Touches(Physics::Sphere{above, 0.01f}, waterMask))
            submergence[i] = 1;
    }
}

void StableFloatingRigidbody::OnPhysicsStep() {
    if (!body || (floatToSleep && MayFallAsleep())) return;
    gravity = Physics::gravity;
    Float();
    body->AddForce(gravity, ForceMode::Acceleration);
}

/// It gets no forces any more after a second at rest.
bool StableFloatingRigidbody::MayFallAsleep() {
    const bool isAsleep = body->IsSleeping();
    const bool isAtRest = !isAsleep && body->Velocity().SquaredLength() < 0.0001f;
    // Movement or sleep starts the count again, so a woken body needs a full second at rest. Rest
    // means slower than 0.01 m/s.
    floatDelay = isAtRest ? floatDelay + Clock::StepTime() : 0;
    return isAsleep || floatDelay >= 1;
}

void StableFloatingRigidbody::Float() {
    const float points = float(submergence.size());
    for (size_t i = 0; i < submergence.size(); ++i) {
        // Emptied as it is read: a point that has left the water gets no lift unless a callback
        // measures it again.
        const float depth = std::exchange(submergence[i], 0.0f);
        if (depth <= 0) continue;
        // Drag is shared among the points. Four fully submerged ones with drag 1 and steps of 0.02
        // s each keep 0.995, together about 0.98.
        const float kept = std::fmax(0.0f, 1 - waterDrag * Clock::StepTime() / points * depth);
        body->SetVelocity(body->Velocity() * kept);
        body->SetSpin(body->Spin() * kept);
        const Vector3 lift = gravity * (-buoyancy / points * depth * body->mass);
        // Applied at the point itself, so unequal depths also turn the body.
        body->AddForceAt(lift, Host()->PointToWorld(buoyancyOffsets[i]));
    }
}

DESCRIBE(StableFloatingRigidbody, Component) {
    FIELDS(floatToSleep, safeFloating, submergenceOffset, submergenceRange, buoyancy, buoyancyOffsets, waterDrag,
           waterMask);
}
