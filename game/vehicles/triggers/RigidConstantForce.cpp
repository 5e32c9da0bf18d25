/*
 * Adds a downward force to the vehicle's constant force after a jump, in proportion to its height
 * above a road line. CarJump notes the force and place at take-off and switches the component on;
 * OnUpdate then works from these, so the additions don't pile up from frame to frame.
 */
#include "game/vehicles/triggers/RigidConstantForce.h"

#include "game/vehicles/ShareOf.h"
#include "game/vehicles/car/RearWheelDrive.h"
#include "game/vehicles/car/VehicleEvents.h"

using namespace engine;

void RigidConstantForce::OnStart() {
    VehicleFollower::OnStart();
    VehicleEvents::OnCarJumpEvent.Subscribe(this, &RigidConstantForce::CarJump);
    // Idle until the jump; the subscription wakes it.
    SetEnabled(false);
}

void RigidConstantForce::CarJump() {
    if (!rwd || !rwd->constForce) return;
    defConstForce = rwd->constForce->force;
    jumpPos = rwd->rigid->Position();
    SetEnabled(true);
}

void RigidConstantForce::OnUpdate() {
    if (!useConstantForce || !rwd || !rwd->constForce) return;
    const Vector3 place = rwd->rigid->Position();
    const float road = jumpPos.y + roadPosCurve.Evaluate(place.z - Position().z);
    // At 10 m above the line and a length of 25 the factor is 0.4, which adds -220000 N by
    // default. Below the line it is 0, so nothing lifts the vehicle.
    constLerpFactor = std::max(ShareOf(place.y - road, maxConstLerpLength, constLerpFactor), 0.0f);
    if (!maxConstOutOfRange) constLerpFactor = std::min(constLerpFactor, 1.0f);
    rwd->constForce->force.y = defConstForce.y + maxConstAddY * constLerpFactor;  // sideways the player steers
}

DESCRIBE(RigidConstantForce, Component) {
    FIELDS(useConstantForce, roadPosCurve, maxConstAddY, maxConstOutOfRange, maxConstLerpLength);
}
