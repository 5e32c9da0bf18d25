/*
 * Moves a dragon to its place, turns it towards the player and plays its fire once. The component
 * disables itself in OnStart, and WaitForPlayer enables it when the roster and the camera exist.
 * From then on OnUpdate counts down startLookingDelay during gameplay, and afterwards flies and
 * watches. The trigger works apart from this and leads to PlayAnim.
 */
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
    // A point straight ahead, so that the first LookAt keeps the present heading and the turn
    // starts smoothly.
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
    if (setGameplayPos) FlyToPlace();
    Watch();
}

void CastleDragon::FlyToPlace() {
    SetPosition(MoveToward(Position(), gameplayTargetPos, 3 * Clock::FrameTime()));
    // Within 0.1 of the goal the flight counts as finished and the position is no longer touched.
    setGameplayPos = Distance(Position(), gameplayTargetPos) >= 0.1f;
}

/// The vehicle may have come after the dragon, or been exchanged for another one since.
static SceneObject* FindPlayer() {
    const RearWheelDrive* vehicle = CurrentVehicle();
    const RagdollController* rider = vehicle ? vehicle->ragdollController.Get() : nullptr;
    if (rider && rider->ragdollMainRigid) return rider->ragdollMainRigid->Host();
    return vehicle ? vehicle->Host() : nullptr;
}

void CastleDragon::Watch() {
    if (!target) target = FindPlayer();
    // Grows by 0.5 per second and reaches 6 after about 12 seconds. At 6 and 60 frames per second
    // a frame covers a tenth of the remaining way.
    if (lerpRotationSpeed < 6) lerpRotationSpeed += 0.5f * Clock::FrameTime();
    if (target) targetPos = Lerp(targetPos, target->Position(), Clock::FrameTime() * lerpRotationSpeed);
    Host()->LookAt(targetPos);
}

void CastleDragon::OnTriggerEnter(Collider& other) {
    if (animPlayed) return;
    const RearWheelDrive* vehicle = VehicleOf(other);
    const RagdollController* rider = vehicle ? vehicle->ragdollController.Get() : nullptr;
    // A vehicle whose rider has been thrown off does not set off the fire; the rider's own body
    // does, through the tests below.
    const bool isManned = vehicle && !(rider && rider->ragdollEnabled);
    if (isManned || other.Above<RagdollController>() || other.Above<RagdollSoundController>()) PlayAnim();
}

void CastleDragon::PlayAnim() {
    // Set here and not in the trigger, so that a call as an operation also uses up the one time.
    animPlayed = true;
    if (anim) {
        anim->Play(fireAnimName);
        anim->Queue(idleAnimName);
    }
    CallAfter(fireParticlesDelay, &CastleDragon::ShowFire);
}

DESCRIBE(CastleDragon, Component) {
    FIELDS(jawFireParticle, idleAnimName, fireAnimName, gameplayTargetPos, startLookingDelay, fireParticlesDelay);
    OPERATIONS(PlayAnim);
}
