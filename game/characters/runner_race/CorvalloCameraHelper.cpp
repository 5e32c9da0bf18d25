/*
 * Raises the camera's object while its trigger overlaps the level and lowers it afterwards. The
 * trigger callbacks keep a count of overlaps, MustRise turns the count into a steady yes or no,
 * and OnUpdate moves the height towards the matching end.
 */
#include "game/characters/runner_race/CorvalloCameraHelper.h"

#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"

using namespace engine;

void CorvalloCameraHelper::OnStart() {
    initialLocalPosition = Host()->LocalPosition();
    ignoredLayer = Layers::Number(ignoredLayerName);
    const auto* shape = Get<Collider>();
    if (shape && !shape->isTrigger) Log::Warning("Collider kamery musi być ustawiony jako trigger.");
    if (!Get<Body>()) Log::Warning("Kamera potrzebuje kinematycznego ciała sztywnego.");
}

void CorvalloCameraHelper::OnTriggerEnter(Collider& other) {
    // A count, since the camera can touch several shapes at once and leaving one must not end the
    // overlap.
    if (other.Host()->layer != ignoredLayer) ++overlapCount;
}

void CorvalloCameraHelper::OnTriggerExit(Collider& other) {
    if (other.Host()->layer != ignoredLayer) overlapCount = std::max(overlapCount - 1, 0);
}

void CorvalloCameraHelper::OnUpdate() {
    const float frameTime = Clock::FrameTime();
    const bool mustRise = MustRise();
    // The offset changes at constant speed: at 1 metre per second the full 2 metres take two
    // seconds.
    raiseAmount = MoveToward(raiseAmount, mustRise ? maxYOffset : 0, (mustRise ? raiseSpeed : returnSpeed) * frameTime);
    // The goal is built on the starting position, so the offset doesn't pile up. In a frame of
    // 0.02 s the object covers a tenth of the way left.
    const Vector3 goal = initialLocalPosition + Vector3::Up * raiseAmount;
    Host()->SetLocalPosition(Lerp(Host()->LocalPosition(), goal, 5 * frameTime));
}

/// Short touches and short gaps don't count.
bool CorvalloCameraHelper::MustRise() {
    if (overlapCount > 0) {
        clearTimer = 0;
        collisionTimer += Clock::FrameTime();
        if (collisionTimer >= triggerActivationDelay) isPermanentlyOverlapping = true;
    } else {
        collisionTimer = 0;
        clearTimer += Clock::FrameTime();
        if (clearTimer >= triggerExitDelay) isPermanentlyOverlapping = false;
    }
    return isPermanentlyOverlapping;
}

DESCRIBE(CorvalloCameraHelper, Component) {
    FIELDS(ignoredLayerName, maxYOffset, raiseSpeed, returnSpeed, triggerActivationDelay, triggerExitDelay);
}
