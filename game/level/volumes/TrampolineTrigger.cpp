/*
 * Bounces a vehicle or ragdoll that enters the trigger. OnTriggerEnter finds out who came in, and
 * both versions of Throw call Spend before they change any motion. The vehicle's new velocity is
 * worked out at once but set by a routine 0.075 seconds later, while the ragdoll gets its velocity
 * immediately.
 */
#include "game/level/volumes/TrampolineTrigger.h"

#include "game/characters/ragdoll/RagdollSoundController.h"
#include "game/level/HitSound.h"
#include "game/level/PlayerTests.h"
#include "game/vehicles/car/RearWheelDrive.h"

using namespace engine;

void TrampolineTrigger::OnStart() {
    anim = Above<ClipPlayer>();
    collider = Get<Collider>();
}

void TrampolineTrigger::OnTriggerEnter(Collider& other) {
    if (!collider->isTrigger) return;  // spent by another shape of the same step
    if (const RearWheelDrive* vehicle = VehicleOf(other)) return Throw(*vehicle);
    auto* rider = other.Above<RagdollController>();
    // A collider with no RagdollController above it can still be part of a ragdoll; its
    // RagdollSoundController then leads to the rider.
    if (!rider)
        if (auto* part = other.Above<RagdollSoundController>()) rider = part->MyRagdollController();
    if (rider) Throw(*rider);
}

void TrampolineTrigger::Spend() {
    if (setColliderCollision)
        collider->isTrigger = false;
    else
        collider->SetEnabled(false);
    if (anim) anim->Play();
}

void TrampolineTrigger::Throw(const RearWheelDrive& vehicle) {
    Body& body = *vehicle.rigid;
    const Vector3 velocity = body.Velocity();
    Spend();
    body.SetSpin(body.Spin() * 2);
    const Vector3 push = Host()->Up() * constantVelocityToAdd + vehicle.Host()->Forward() * trampolineForwardFactor;
    // Only the vertical part is turned round. At power 1 a fall of -6 becomes 6, and a level
    // trampoline with constantVelocityToAdd 8 makes that 14, plus whatever the vehicle's forward
    // axis adds.
    const Vector3 reflected(velocity.x, -trampolinePower * velocity.y, velocity.z);
    StartRoutine(TrampolineCor(&body, reflected + push), "TrampolineCor");
}

Routine TrampolineTrigger::TrampolineCor(Ref<Body> body, Vector3 velocity) {
    co_await Seconds(0.075);
    PlayHitSound(clipsOnTrigger, clipsPitchRandom);
    // The body may be gone after the wait. The velocity was fixed at entry, so it overrides what
    // happened to the body in between.
    if (body) body->SetVelocity(velocity);
    co_await Seconds(1);
    // Undoes the disabling branch of Spend, so the volume can throw again about 1.075 seconds
    // after the entry. A collider that was made solid is not turned back into a trigger here.
    collider->SetEnabled(true);
}

void TrampolineTrigger::Throw(RagdollController& rider) {
    Spend();
    // A factor of 1.2 draws a multiplier between 0.8 and 1.2. One draw scales all three axes, so
    // the direction stays.
    if (const float factor = ragdollVelocityRandomFactor; factor != 1)
        ragdollVelocityAfterBounce *= Random::Shared().Range(2 - factor, factor);
    rider.SetWholeRagdollVelocity(ragdollVelocityAfterBounce);
    if (Body* body = rider.ragdollMainRigid) body->SetSpin(body->Spin() * ragdollAngularVelocityMultiplierFactor);
    if (objectToEnableAfterBounce || objectToDisableAfterBounce)
        StartRoutine(EnableStaticColliderWithDelay(0.5f), "EnableStaticColliderWithDelay");
    PlayHitSound(clipsOnTrigger, clipsPitchRandom);
}

Routine TrampolineTrigger::EnableStaticColliderWithDelay(float delay) {
    co_await Seconds(delay);
    if (objectToEnableAfterBounce) objectToEnableAfterBounce->SetActive(true);
    if (objectToDisableAfterBounce) objectToDisableAfterBounce->SetActive(false);
}

DESCRIBE(TrampolineTrigger, Component) {
    FIELDS(clipsOnTrigger, clipsPitchRandom, setColliderCollision, trampolinePower, trampolineForwardFactor,
           constantVelocityToAdd, ragdollVelocityAfterBounce, ragdollVelocityRandomFactor,
           ragdollAngularVelocityMultiplierFactor, objectToEnableAfterBounce, objectToDisableAfterBounce);
}
