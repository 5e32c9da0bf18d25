/*
 * Leads the vehicle along a curve of heights and then takes the rise out of its flight. Entering
 * the volume starts the Guiding phase, in which Guide either moves the body or pushes it through
 * its constant force. The end of the stretch, a hit or a loss of speed leads to DisableForce,
 * which goes on to Calming or straight to Off. The component is enabled only between EnableForce
 * and SwitchOff, and the values saved at the entry are what it restores.
 */
#include "game/vehicles/triggers/RigidForcePositionAfterJump.h"

#include "game/level/PlayerTests.h"
#include "game/vehicles/ShareOf.h"
#include "game/vehicles/car/RearWheelDrive.h"
#include "game/vehicles/car/VehicleEvents.h"
#include "game/vehicles/steering/RigidMoveOnInput.h"

using namespace engine;

void RigidForcePositionAfterJump::OnStart() {
    VehicleFollower::OnStart();
    VehicleEvents::OnFirstCollisionEvent.Subscribe(this, &RigidForcePositionAfterJump::FirstCollision);
    SetEnabled(false);
}

void RigidForcePositionAfterJump::OnTriggerEnter(Collider& other) {
    if (wasTriggered || !VehicleOf(other)) return;
    wasTriggered = true;
    EnableForce();
}

void RigidForcePositionAfterJump::EnableForce() {
    if (!rwd) return;
    phase = Phase::Guiding;
    forceLength = forcePosY.EndTime();
    jumpPos = rwd->rigid->Position();
    // Saved before blockRotation replaces the whole mask, or there would be nothing to go back to.
    defRigidConstraints = rwd->rigid->frozen;
    if (useConstantForce && rwd->constForce) defConstForce = rwd->constForce->force;
    if (blockRotation) rwd->rigid->frozen = Freeze::RotationX | Freeze::RotationZ;
    SetEnabled(true);
}

/// After the steering, which asks for a place of its own.
void RigidForcePositionAfterJump::OnLateUpdate() {
    if (!rwd) return;
    sinceStep += Clock::FrameTime();
    if (rwd->afterFirstHit || rwd->isOnWaterHit)
        DisableForce(false);
    else if (phase == Phase::Calming)
        ClearVelocityY(true);
    else
        Guide();
}

void RigidForcePositionAfterJump::Guide() {
    const float way = rwd->rigid->Position().z - jumpPos.z;
    // On a stretch of 100 m the vehicle may pitch and roll again from 50 m on.
    if (blockRotation && way >= forceLength / 2) rwd->rigid->frozen = defRigidConstraints;
    if (way >= forceLength) return DisableForce(true);
    constexpr float carried = 1;  // metres per second; who has struck something would hang in the air for ever
    if (!useConstantForce && rwd->rigid->Velocity().z < carried) return DisableForce(false);
    const float line = jumpPos.y + forcePosY.Evaluate(way);
    useConstantForce ? PushToLine(line) : MoveToLine(line);
}

void RigidForcePositionAfterJump::PushToLine(float line) {
    if (!rwd->constForce) return;
    // At 1.5 m above the line and a length of 3 the factor is 0.5, so -200000 N is added by
    // default. Below the line it is negative: clamped it gives no force, with maxConstOutOfRange
    // it pushes up.
    maxConstFactor = ShareOf(rwd->rigid->Position().y - line, maxConstLerpLength, maxConstFactor);
    if (!maxConstOutOfRange) maxConstFactor = Clamp01(maxConstFactor);
    rwd->constForce->force = defConstForce + Vector3::Up * (maxConstAddY * maxConstFactor);
}

/// Only up and down: sideways the finger leads.
void RigidForcePositionAfterJump::MoveToLine(float line) {
    Vector3 place = rwd->rigid->Position();
    const auto* steering = rwd->Get<RigidMoveOnInput>();
    // MoveTo sets a goal for all three axes, so the steering's sideways goal must be carried along
    // or this call would undo it.
    if (steering && steering->IsEnabled() && steering->isMoveAvailable()) place.x = steering->slideGoal;
    // The share grows with the time since the last step: at speed 6 it is 0.06 after 0.01 s and
    // 0.12 after 0.02 s, from the same body position. With forceOnlyWhenBelowLine a vehicle up to
    // 1.5 m above the line flies freely; higher up, the guidance ends.
    if (place.y < line || !forceOnlyWhenBelowLine)
        rwd->rigid->MoveTo({place.x, Lerp(place.y, line, sinceStep * forcePosSpeed), place.z});
    else if (place.y > line + 1.5f)
        DisableForce(false);
}

/// The first hit comes in every run, also when the vehicle never was here.
void RigidForcePositionAfterJump::DisableForce(bool clearVelocity) {
    if (phase == Phase::Off || !rwd) return;
    if (blockRotation) rwd->rigid->frozen = defRigidConstraints;
    // Calming needs something to calm: a constant force to ease back, or a rise that the caller
    // wants cleared.
    if (useConstantForce ? !rwd->constForce : !clearVelocity) return SwitchOff();
    // Set before the call below, which may already finish and set Off.
    phase = Phase::Calming;
    ClearVelocityY(useConstantForce);
}

void RigidForcePositionAfterJump::ClearVelocityY(bool addOppisteVelocity) {
    if (useConstantForce)
        CalmForce(addOppisteVelocity);
    else
        CalmRise(addOppisteVelocity);
}

void RigidForcePositionAfterJump::CalmForce(bool gradually) {
    if (!rwd->constForce) return;
    Vector3& force = rwd->constForce->force;
    if (!gradually) {
        force = defConstForce;
        return;
    }
    // Takes 16% of the rest at frames of 0.02 s, so 400000 N fade in roughly 1.8 s. As this only
    // comes near the old value, the last 0.05 N are dropped by setting it outright.
    force.y = Lerp(force.y, defConstForce.y, Clock::FrameTime() * 8);
    if (std::fabs(force.y - defConstForce.y) > 0.05f) return;
    force.y = defConstForce.y;
    SwitchOff();
}

void RigidForcePositionAfterJump::CalmRise(bool byReversing) {
    Vector3 velocity = rwd->rigid->Velocity();
    // The first call sets the rise to 0. If the vehicle climbs again in a later frame, say at 2,
    // it is turned to -2, and the frame that finds it no longer rising ends the phase.
    if (byReversing && velocity.y <= 0) return SwitchOff();
    velocity.y = byReversing ? -velocity.y : 0;
    rwd->rigid->SetVelocity(velocity);
}

void RigidForcePositionAfterJump::SwitchOff() {
    phase = Phase::Off;
    SetEnabled(false);
}

DESCRIBE(RigidForcePositionAfterJump, Component) {
    FIELDS(forcePosY, forcePosSpeed, forceOnlyWhenBelowLine, blockRotation, useConstantForce, maxConstAddY,
           maxConstOutOfRange, maxConstLerpLength);
    OPERATIONS(EnableForce, DisableForce);
}
