/*
 * Handles the vehicle's two boosts. AccelerateOnRamp works by itself, pushing forward before the
 * flight and lifting for a short while after the take-off. The flying boost is started by
 * EnableBoost, spent frame by frame in BurnBoost and stopped by DisableBoost. The flag
 * addFlyingBoost says that it is on, and SteerPitch lets the player raise the nose only during
 * that time. When its time runs out, BurnBoost also throws off a rider and raises the event for
 * the end.
 */
#include "game/vehicles/car/RearWheelDrive.h"

#include "engine/math/Random.h"
#include "engine/render/effects/ParticleSystem.h"
#include "game/characters/ragdoll/RagdollController.h"
#include "game/core/audio/SfxManager.h"
#include "game/core/flow/GameManager.h"
#include "game/core/ui/AnimatedObject.h"
#include "game/core/utils/Vibration.h"
#include "game/vehicles/FrameShare.h"
#include "game/vehicles/cameras/CameraMove.h"
#include "game/vehicles/hud/BoostBar.h"
#include "game/vehicles/wheels/EasySuspension.h"

using namespace engine;

namespace {

void Emit(const RearWheelDrive::Refs<ParticleSystem>& systems, bool on) {
    for (ParticleSystem* system : systems)
        if (system) system->emitting = on;
}

}  // namespace

void RearWheelDrive::EnableBoost() {
    if (ProjectTypeHelper::IsRagdollGroup() || !allowInputBoost || !GameManager::inGameplay) return;
    Emit(IsRiderRagdoll() ? boostParticles : boostParticlesOnVehicle, true);
    addFlyingBoost = true;
    if (!dontVibrateOnBoost) Vibration::PlayMediumVibe();
    if (auto* camera = CameraMove::Instance()) camera->SetShake(true);
    StartBoostSound();
    OnBoostStateChanged.Raise(true);
}

void RearWheelDrive::StartBoostSound() {
    auto* sfx = SfxManager::Instance();
    if (!sfx) return;
    const bool hasNoLoop = ProjectTypeHelper::Is({Edition22});
    // With no boost time left there is no sound, except in Edition22 and Edition04.
    if (!hasNoLoop && !ProjectTypeHelper::Is({Edition04}) && currentFlyingBoostTime <= 0) return;
    // During the flying animation only the fly loop is stopped and no boost clip starts; Edition22
    // plays its start clip even then, but has no loop.
    if (hasNoLoop || !flyingAnimation) {
        const float pitch = Random::Shared().Range(boostStartSoundPitch.x, boostStartSoundPitch.y);
        sfx->PlaySound(boostStartClip(), 1, pitch);
        if (!hasNoLoop) sfx->PlaySoundLoop(SfxManager::ClipType::boostLoop);
    }
    sfx->StopSound(flyLoopClip());
}

void RearWheelDrive::DisableBoost() {
    // Makes a repeated call harmless: listeners hear of the end once for each boost.
    if (!addFlyingBoost) return;
    addFlyingBoost = false;
    // Both sets go off, because the rider may have become a ragdoll since EnableBoost chose one.
    Emit(boostParticles, false);
    Emit(boostParticlesOnVehicle, false);
    if (auto* camera = CameraMove::Instance()) camera->SetShake(false);
    if (auto* sfx = SfxManager::Instance()) sfx->StopSound(SfxManager::ClipType::boostLoop);
    // The wind returns only while the vehicle is still in its flight, not after a hit, a reset or
    // the end.
    const bool isFlying = allWheelsInAir && !afterFirstHit && !hasReseted && !isEnded;
    if (isFlying && !ProjectTypeHelper::Is(OnFootGroup | EditionSet{Edition30})) sound.GoOnWithWind();
    OnBoostStateChanged.Raise(false);
}

void RearWheelDrive::BurnBoost() {
    currentFlyingBoostTime -= Clock::FrameTime();
    if (currentFlyingBoostTime > 0) boostUseLastTime = Clock::RealTime();
    if (boostBar) boostBar->BarFillAmount(boostTimeNormalized());
    // Scaled by the frame's time to be independent of the frame rate: a targetFlyBoost of 30 adds
    // 0.6 m/s in a frame of 0.02 seconds. A ragdoll rider's controller is given 0.7 of that, 0.42.
    const float push = targetFlyBoost * Clock::FrameTime();
    if (Rider() && IsRiderRagdoll())
        ragdollController->SetVelocity(push * 0.7f);
    else if (rigid)
        rigid->SetVelocity(rigid->Velocity() + Host()->Forward() * push);
    if (!dontVibrateOnBoost) Vibration::PlayLightVibe();
    SetBoostParticles(1);
    // The frame that uses up the time still pushes; what follows runs as the budget ends.
    if (currentFlyingBoostTime > 0) return;
    DisableBoost();
    if (Rider()) ThrowOffRider(false);
    EndBoostBudget();
}

void RearWheelDrive::EndBoostBudget() {
    if (destroyOnBoostEnd) SoftResetGameplay(true);
    OnBoostEndEvent.Raise();
}

/// Holding the screen in the air raises the nose; letting go lowers it again.
void RearWheelDrive::SteerPitch() {
    if (!rigid || !useInputAngularVelocity || firstHitDone || !allWheelsInAir) return;
    if (addFlyingBoost) {
        angularVelocity = rigid->Spin();
        const float pitch = rigid->Rotation().Angles().x;
        if (InputGetMouseButtonUp() && isUsedInputAngularVelocity) {
            isUsedInputAngularVelocity = false;
            // Positive spin lowers the nose. An inputAngularVelocitySpeed of 0.03 gives 0.12; from
            // 0.05 on the cap of 0.2 holds.
            angularVelocity.x = Clamp(inputAngularVelocitySpeed * 4, 0.0f, 0.2f);
        }
        if (InputGetMouseButton()) {
            // Negative spin raises the nose, so no more is added once the limit is reached.
            if (angularVelocity.x > -inputAngularVelocityLimit) {
                angularVelocity.x -= inputAngularVelocitySpeed * FrameShare();
                isUsedInputAngularVelocity = true;
            }
            // Angles above 180 are a raised nose. With an inputMaxRot of 300 the spin stops when
            // the nose is more than 60 degrees up, at 290 for example.
            if (pitch > 180 && pitch < inputMaxRot) angularVelocity.x = 0;
        }
        rigid->SetSpin(angularVelocity);
    } else if (isUsedInputAngularVelocity) {
        // The boost ended before the release was handled above. The nose is lowered here instead,
        // once, as the flag is cleared, and with a higher cap of 1.
        isUsedInputAngularVelocity = false;
        angularVelocity = rigid->Spin();
        angularVelocity.x = Clamp(inputAngularVelocitySpeed * 4, 0.0f, 1.0f);
        rigid->SetSpin(angularVelocity);
    }
}

/// Speeds the vehicle up on the ramp and lifts it just after the take-off.
void RearWheelDrive::AccelerateOnRamp() {
    if (!allowBoost || !rigid || Clock::FrameTime() <= 0) return;
    if (Rider() && ragdollController->physicRagdollEnabled) return;
    const bool isNeverPushed = !Rider() && ProjectTypeHelper::Is({Edition32});
    const bool isNeverLifted = !Rider() && ProjectTypeHelper::Is({Edition30, Edition32});
    if (!allWheelsInAir || !flying || isNeverLifted) {
        if (isNeverPushed) return;
        // The push grows by 1 each second, so a target of 5 is reached from 0 after five seconds.
        boostVelocity = MoveToward(boostVelocity, targetAccelerationBoost, Clock::FrameTime());
        rigid->SetVelocity(rigid->Velocity() + Host()->Forward() * (boostVelocity * Clock::FrameTime()));
        if (!ProjectTypeHelper::Is(OnFootGroup | EditionSet{Edition32})) StiffenSuspension();
        return;
    }
    // In Edition00 a vehicle without a rider gets no lift, but its boost still fades out below.
    if (Rider() || !ProjectTypeHelper::Is({Edition00})) GetUp();
    // The aim lies below zero so that the next check can end the boost; aiming at 0 would never
    // pass it. From 5 the fade takes about two and a half seconds.
    boostVelocity = MoveToward(boostVelocity, -0.1f, 2 * Clock::FrameTime());
    if (boostVelocity >= 0) return;
    allowBoost = false;
    SetBrakeMatColor(stopMatColorOff);
}

void RearWheelDrive::StiffenSuspension() {
    if (!easySuspension) return;
    easySuspension->dampingRatio = MoveToward(easySuspension->dampingRatio, 3, Clock::FrameTime());
    easySuspension->naturalFrequency = MoveToward(easySuspension->naturalFrequency, 5, Clock::FrameTime());
}

void RearWheelDrive::GetUp() {
    // Without a rider the world's axes are used, so a tilted vehicle is still lifted straight up.
    const Vector3 forward = Rider() ? Host()->Forward() : Vector3::Forward;
    const Vector3 up = Rider() ? Host()->Up() : Vector3::Up;
    // Normalized, so boostVelocityScaleFactor sets only the direction: 1 means two parts up to one
    // part forward. The strength comes from boostVelocity.
    const Vector3 way = Normalized(forward * 0.5f + up * boostVelocityScaleFactor);
    rigid->SetVelocity(rigid->Velocity() + way * (boostVelocity * FrameShare()));
}
