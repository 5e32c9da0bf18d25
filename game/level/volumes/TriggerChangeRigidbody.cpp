/*
 * Changes the motion of bodies on chosen layers. An entry can set a fixed velocity and raise an
 * event; while a collider stays inside, its body can be steered to a point and slowed to a limit.
 * Steer runs before Clamp, so the limit applies to the steered velocity. The fields targetReached
 * and startDistanceZ belong to the volume, not to a single body.
 */
#include "game/level/volumes/TriggerChangeRigidbody.h"

#include "engine/physics/Collider.h"
#include "game/level/PlayerTests.h"
#include "game/vehicles/car/RearWheelDrive.h"

using namespace engine;

void TriggerChangeRigidbody::OnTriggerEnter(Collider& other) {
    if (!useChangeVelocity || !layerMask.Has(other.Host()->layer)) return;
    Body* body = other.Get<Body>();
    if (!body) return;
    rigid = body;
    body->SetVelocity(newVelocity);
    OnNewVelocityChangedEvent.Raise();
}

void TriggerChangeRigidbody::OnTriggerStay(Collider& other) {
    // With checkIfReachTarget, reaching the point ends the steering and the limit alike.
    if ((checkIfReachTarget && targetReached) || !layerMask.Has(other.Host()->layer)) return;
    if (checkOnPerFrame) {
        const double now = Clock::LevelTime();
        // Stay calls of one physics step share the same level time, so only the first collider
        // that passes the layer test is handled in it.
        if (lastTime == now) return;
        lastTime = now;
    }
    if (useTargetVelocity && targetVelocity) Steer(other);
    if (clampVelocity) Clamp(other);
}

void TriggerChangeRigidbody::Steer(const Collider& other) {
    rigid = useAttachedRigidbody ? other.AttachedBody() : other.Get<Body>();
    if (!rigid) return;
    // The vehicle's body replaces the one found above, but that first lookup must have succeeded.
    if (const RearWheelDrive* vehicle = checkRearWheelDrive ? VehicleOf(other) : nullptr) rigid = vehicle->rigid;
    rigid->SetVelocity(SteeredVelocity(rigid->Velocity()));
    if (checkIfReachTarget) targetReached = Distance(rigid->Position(), targetVelocity->Position()) < 3;
}

/// The speed stays, the direction comes to point at the target.
Vector3 TriggerChangeRigidbody::SteeredVelocity(const Vector3& velocity) {
    const Vector3 way = targetVelocity->Position() - rigid->Position();
    const Vector3 straight = Normalized(way) * velocity.Length();
    // A step of 0.02 seconds at changeVelSpeed 20 changes the velocity by at most 0.4 metres per
    // second.
    if (!useZDistanceDependence && !useZDistanceDependencev2)
        return MoveToward(velocity, straight, Clock::StepTime() * changeVelSpeed);
    const float distance = std::fabs(way.z);
    if (startDistanceZ < 0) startDistanceZ = distance;
    // The share of the way still to go, 1 at the start and 0 level with the target. Starting at 40
    // metres, a distance of 10 gives 0.25: the first mode then takes 75% of the straight velocity,
    // the second reads the curve at 0.75. A start distance of 0 gives 0 instead of a division by
    // zero.
    const float left = startDistanceZ > 0 ? Clamp01(distance / startDistanceZ) : 0;
    if (useZDistanceDependence) return Lerp(straight, velocity, left);
    return MoveToward(velocity, straight, changeSpeedCurve.Evaluate(1 - left) * changeVelSpeed);
}

void TriggerChangeRigidbody::Clamp(const Collider& other) const {
    const RearWheelDrive* vehicle = VehicleOf(other);
    Body* body = other.AttachedBody();
    if (checkRearWheelDrive) body = vehicle ? vehicle->rigid : nullptr;
    if (!body) return;
    const Vector3 velocity = body->Velocity();
    Vector3 counted = velocity * clampedDirections;
    // The excess is eased away, not cut: at 20 with a limit of 10, speed 1 and a step of 0.02
    // seconds, one call leads to 19.8.
    if (counted.Length() >= targetMgn)
        counted = Lerp(counted, Normalized(counted) * targetMgn, Clock::StepTime() * clampVelocitySpeed);
    // Axes with share 0 were left out of the length and now get their own velocity back, so {1, 0,
    // 1} limits ground speed without touching a fall.
    for (int axis = 0; axis < 3; ++axis)
        if (clampedDirections[axis] == 0) counted[axis] = velocity[axis];
    body->SetVelocity(counted);
}

DESCRIBE(TriggerChangeRigidbody, Component) {
    FIELDS(layerMask, checkIfReachTarget, useTargetVelocity, targetVelocity, changeVelSpeed, useZDistanceDependence,
           useZDistanceDependencev2, startDistanceZ, checkRearWheelDrive, useChangeVelocity, newVelocity,
           useAttachedRigidbody, OnNewVelocityChangedEvent, changeSpeedCurve, checkOnPerFrame, clampVelocity,
           clampedDirections, targetMgn, clampVelocitySpeed);
}
