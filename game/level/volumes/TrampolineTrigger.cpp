#include "game/level/volumes/TrampolineTrigger.h"

#include "engine/core/Clock.h"
#include "game/characters/ragdoll/RagdollSoundController.h"
#include "game/level/HitSound.h"
#include "game/level/PlayerTests.h"
#include "game/vehicles/cameras/CameraMove.h"
#include "game/vehicles/car/RearWheelDrive.h"
#include "game/vehicles/steering/RigidMoveOnInput.h"

using namespace engine;

void TrampolineTrigger::OnStart() {
    anim = Above<ClipPlayer>();
    collider = Get<Collider>();
}

void TrampolineTrigger::OnTriggerEnter(Collider& other) {
    if (!collider->isTrigger) return;  // spent by another shape of the same step
    if (const RearWheelDrive* vehicle = VehicleOf(other)) return Throw(*vehicle);
    auto* rider = other.Above<RagdollController>();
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
    const Vector3 reflected(velocity.x, -trampolinePower * velocity.y, velocity.z);
    StartRoutine(TrampolineCor(&body, reflected + push), "TrampolineCor");
}

Routine TrampolineTrigger::TrampolineCor(Ref<Body> body, Vector3 velocity) {
    co_await Seconds(0.075);
    PlayHitSound(clipsOnTrigger, clipsPitchRandom);
    if (body) body->SetVelocity(velocity);
    if (auto* steering = body && somersault > 0 ? body->Get<RigidMoveOnInput>() : nullptr)
        steering->Somersault(somersault);
    co_await Seconds(1);
    collider->SetEnabled(true);
}

void TrampolineTrigger::Throw(RagdollController& rider) {
    const bool isMiddleHit = IsMiddleHit(rider);
    Spend();
    if (const float factor = ragdollVelocityRandomFactor; factor != 1)
        ragdollVelocityAfterBounce *= Random::Shared().Range(2 - factor, factor);
    const float kick = Kick(rider);
    rider.SetWholeRagdollVelocity(VelocityAfterBounce(rider) + (isMiddleHit ? middlePush : Vector3()));
    if (ragdollKickSeconds > 0 && kick > 0) StartRoutine(LetKickFade(&rider, kick));
    if (isMiddleHit) OnMiddleHitEvent.Raise();
    if (Body* body = rider.ragdollMainRigid)
        body->SetSpin(body->Spin() * ragdollAngularVelocityMultiplierFactor + Vector3::Right * ragdollSomersault);
    if (objectToEnableAfterBounce || objectToDisableAfterBounce)
        StartRoutine(EnableStaticColliderWithDelay(0.5f), "EnableStaticColliderWithDelay");
    PlayHitSound(clipsOnTrigger, clipsPitchRandom);
    if (auto* camera = ragdollShake > 0 ? CameraMove::Instance() : nullptr) camera->EnableShakeTime(ragdollShake);
}

/// Who dives into it goes higher, and upgrades carry further.
Vector3 TrampolineTrigger::VelocityAfterBounce(const RagdollController& rider) const {
    const float rise = rider.velocity().y, fall = std::max(-rise, 0.0f);
    const Body* body = rider.Get<Body>();
    const float forward = rider.flyingConstantForce.z / (body ? body->mass : 1);
    Vector3 velocity =
        ragdollVelocityAfterBounce + Vector3(0, ragdollFallReturned * fall, ragdollForwardSeconds * forward);
    // Who lands between two of them is thrown by the first: the other doesn't hold him back.
    if (ragdollFallReturned > 0) velocity.y = std::max(velocity.y, rise);
    velocity.z += ragdollSpeedKept * std::max(rider.velocity().z, 0.0f);
    if (ragdollNeverSlower) velocity.z = std::max(velocity.z, rider.velocity().z);
    velocity.z += Kick(rider);
    return velocity;
}

float TrampolineTrigger::Kick(const RagdollController& rider) const {
    return ragdollFaster + ragdollFallAhead * std::max(-rider.velocity().y - ragdollGliding, 0.0f);
}

/// What he hits in the meantime has its own way with him.
Routine TrampolineTrigger::LetKickFade(Ref<RagdollController> rider, float kick) {
    const bool isDoll = rider->physicRagdollEnabled;
    for (float left = kick; left > 0;) {
        co_await NextFrame();
        if (!rider || rider->physicRagdollEnabled != isDoll) co_return;
        const float lost = std::min(left, kick * Clock::FrameTime() / ragdollKickSeconds);
        rider->Push({0, 0, -lost});
        left -= lost;
    }
}

bool TrampolineTrigger::IsMiddleHit(const RagdollController& rider) const {
    return middleHalfWidth > 0 && std::abs(rider.position().x - collider->WorldBounds().center.x) < middleHalfWidth;
}

Routine TrampolineTrigger::EnableStaticColliderWithDelay(float delay) {
    co_await Seconds(delay);
    if (objectToEnableAfterBounce) objectToEnableAfterBounce->SetActive(true);
    if (objectToDisableAfterBounce) objectToDisableAfterBounce->SetActive(false);
}

DESCRIBE(TrampolineTrigger, Component) {
    FIELDS(clipsOnTrigger, clipsPitchRandom, setColliderCollision, trampolinePower, trampolineForwardFactor,
           constantVelocityToAdd, somersault, ragdollVelocityAfterBounce, ragdollVelocityRandomFactor,
           ragdollAngularVelocityMultiplierFactor, objectToEnableAfterBounce, objectToDisableAfterBounce,
           ragdollFallReturned, ragdollForwardSeconds, ragdollSpeedKept, ragdollNeverSlower, ragdollFaster,
           ragdollFallAhead, ragdollGliding, ragdollKickSeconds, ragdollShake, ragdollSomersault, middleHalfWidth,
           middlePush, OnMiddleHitEvent);
}
