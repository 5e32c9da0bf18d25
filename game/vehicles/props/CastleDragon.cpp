#include "game/vehicles/props/CastleDragon.h"

#include "game/characters/ragdoll/RagdollSoundController.h"
#include "game/core/flow/GameManager.h"
#include "game/level/PlayerTests.h"
#include "game/vehicles/CurrentVehicle.h"
#include "game/vehicles/cameras/CameraMove.h"
#include "game/vehicles/car/RearWheelDrive.h"

using namespace engine;

void CastleDragon::OnStart() {
    SetEnabled(false);
    anim = Get<ClipPlayer>();
    StartRoutine(WaitForPlayer());
}

Routine CastleDragon::WaitForPlayer() {
    while (!NewCarCounterManager::Instance() || !CameraMove::Instance()) co_await RealSeconds(0.1);
    setGameplayPos = true;
    allowLooking = false;
    targetPos = Position() + Host()->Forward();
    SetEnabled(true);
}

void CastleDragon::OnUpdate() {
    if (!GameManager::inGameplay) return;
    if (!allowLooking) {
        startLookingDelay -= Clock::FrameTime();
        allowLooking = startLookingDelay <= 0;
        return;
    }
    if (animPlayed && chaseSeconds > 0)
        Chase();
    else if (setGameplayPos)
        FlyToPlace();
    Watch();
}

void CastleDragon::FlyToPlace() {
    SetPosition(MoveToward(Position(), gameplayTargetPos, 3 * Clock::FrameTime()));
    setGameplayPos = Distance(Position(), gameplayTargetPos) >= 0.1f;
}

/// The vehicle may have come after the dragon, or been exchanged for another one since.
static SceneObject* Rider() {
    const RearWheelDrive* vehicle = CurrentVehicle();
    const RagdollController* rider = vehicle ? vehicle->ragdollController.Get() : nullptr;
    return rider && rider->ragdollMainRigid ? rider->ragdollMainRigid->Host() : nullptr;
}

void CastleDragon::Watch() {
    if (!target) target = Rider();
    if (lerpRotationSpeed < 6) lerpRotationSpeed += 0.5f * Clock::FrameTime();
    if (const RearWheelDrive* vehicle = chased > 0 ? CurrentVehicle() : nullptr)
        targetPos = vehicle->Position();
    else if (target)
        targetPos = Lerp(targetPos, target->Position(), Clock::FrameTime() * lerpRotationSpeed);
    Host()->LookAt(targetPos);
}

/// In the end it rises and lets him go.
void CastleDragon::Chase() {
    static constexpr float rate = 5, rise = 16;  // metres per second
    const RearWheelDrive* vehicle = CurrentVehicle();
    if (!vehicle || !vehicle->rigid) return;
    const float time = Clock::FrameTime();
    chased += time;
    if (chased > chaseSeconds) return SetPosition(Position() + rise * time * Vector3::Up);
    const Vector3 along = Position() + time * vehicle->rigid->Velocity();
    SetPosition(Lerp(along, vehicle->Position() + chaseFrom, std::min(rate * time, 1.0f)));
}

void CastleDragon::OnTriggerEnter(Collider& other) {
    if (animPlayed) return;
    const RearWheelDrive* vehicle = VehicleOf(other);
    const RagdollController* rider = vehicle ? vehicle->ragdollController.Get() : nullptr;
    const bool isManned = vehicle && !(rider && rider->ragdollEnabled);
    if (isManned || other.Above<RagdollController>() || other.Above<RagdollSoundController>()) PlayAnim();
}

void CastleDragon::PlayAnim() {
    animPlayed = true;
    if (anim) {
        anim->Play(fireAnimName);
        anim->Queue(idleAnimName);
    }
    CallAfter(fireParticlesDelay, &CastleDragon::ShowFire);
}

void CastleDragon::ShowFire() {
    static constexpr float reachesHimAfter = 0.3f;  // seconds
    jawFireParticle->Host()->SetActive(true);
    if (firePush != Vector3()) CallAfter(reachesHimAfter, &CastleDragon::ThrowOn);
}

void CastleDragon::ThrowOn() {
    static constexpr float shakes = 0.5f;  // seconds
    const RearWheelDrive* vehicle = CurrentVehicle();
    if (!vehicle || !vehicle->rigid || !GameManager::inGameplay || GameManager::win) return;
    const Vector3 velocity = vehicle->rigid->Velocity();
    vehicle->rigid->SetVelocity(Vector3(velocity.x, std::max(velocity.y, 0.0f), velocity.z) + firePush);
    if (auto* camera = CameraMove::Instance()) camera->EnableShakeTime(shakes);
}

DESCRIBE(CastleDragon, Component) {
    FIELDS(jawFireParticle, idleAnimName, fireAnimName, gameplayTargetPos, startLookingDelay, fireParticlesDelay,
           chaseSeconds, chaseFrom, firePush);
    OPERATIONS(PlayAnim);
}
