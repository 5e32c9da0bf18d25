/*
 * Steers the rider frame by frame, from idling before play, through the run-up, to flight or
 * racing under a held pointer. OnUpdate picks one branch by edition group; the flying branches
 * read the pointer first and then choose the constant force. Whether the rider flies is kept in
 * bFlying, which changes in SetFlying, so that clips, collider size and force follow the same
 * switch. For gliders two delays must run out, rotation first and input second, before Fly hands
 * control to the player.
 */
#include "game/characters/ragdoll/RagdollController.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/core/Clock.h"
#include "engine/input/Input.h"
#include "engine/math/Random.h"
#include "engine/render/Camera.h"
#include "engine/render/effects/ParticleSystem.h"
#include "game/core/flow/GameManager.h"

using namespace engine;

void RagdollController::OnUpdate() {
    static constexpr EditionSet AnySpeed = DrivenGroup | ProjectTypeHelper::SeatedGliders;
    if (!GameManager::inGameplay)
        PlayIdle();
    else if (ProjectTypeHelper::Is(ProjectTypeHelper::GliderGroup))
        isRunningStage ? Running() : FlyOrWait();
    else if (ProjectTypeHelper::Is(RaceGroup))
        FlyInRace();
    // Comes after the branch above, so it caps whatever velocity the body has by then, idling
    // included. Editions in AnySpeed are exempt.
    if (!ProjectTypeHelper::Is(AnySpeed)) LimitSpeed();
}

void RagdollController::LimitSpeed() {
    static constexpr float fastest = 55;  // metres per second
    // The direction is kept and the length cut: (0, 60, 80) is 100 long and becomes (0, 33, 44).
    if (rigid && rigid->Velocity().Length() > fastest) rigid->SetVelocity(ClampLength(rigid->Velocity(), fastest));
}

// Before the run

void RagdollController::InitKiwaDoGraczaInterval() {
    // Without the clip the interval is -1, and PlayIdle then does nothing at all, since it asks
    // for at least 1.
    if (!HasClip("KiwaDoGracza"))
        kiwaDoGraczaInterval = -1;
    else if (ProjectTypeHelper::Is({Edition43, Edition45}))
        kiwaDoGraczaInterval = Random::Shared().Inclusive(4, 9);
    else
        kiwaDoGraczaInterval = Random::Shared().Inclusive(3, 5);
}

/// Stands idle; now and then it waves to the player.
void RagdollController::PlayIdle() {
    // Waiting until nothing plays makes the counter below count clips, not frames. With an
    // interval of 4, three rounds play Idle alone; the fourth fades on into the wave, queues Idle
    // behind it and draws a new interval.
    if (!anim || !USEIdleAnimations || kiwaDoGraczaInterval < 1 || anim->IsPlaying()) return;
    SetClipSpeed("Idle", 1);
    anim->Play("Idle");
    if (++idleAnimCounter < kiwaDoGraczaInterval) return;
    idleAnimCounter = 0;
    InitKiwaDoGraczaInterval();
    SetClipSpeed("KiwaDoGracza", 1);
    anim->CrossFade("KiwaDoGracza");
    anim->Queue("Idle", 0.3f);
}

void RagdollController::Running() {
    // The run moves the body by MoveTo, so forces must not act on it. LeaveRunUp makes it free
    // again.
    if (rigid) rigid->kinematic = true;
    isRunning = Input::AnyHeld();
    if (isRunning) {
        // The fade is begun once, while the speed is set each frame because runningSpeed is still
        // changing.
        if (anim && !IsClipPlaying("Running")) anim->CrossFade("Running");
        SetClipSpeed("Running", runningSpeed);
    } else if (anim && !IsClipPlaying("Idle") && !IsClipPlaying("KiwaDoGracza")) {
        const char* clip = Random::Shared().Value() < 0.5f ? "KiwaDoGracza" : "Idle";
        anim->CrossFade(clip);
        SetClipSpeed(clip, 1);
    }
    const float target = isRunning ? 1.1f : 0, rate = isRunning ? 3 : 10;
    // Speeds up gently and stops quickly: from 0 to 1.1 takes about 0.37 s, back to 0 about 0.11
    // s. At 1.1 the run goes 19.8 metres per second.
    runningSpeed = MoveToward(runningSpeed, target, rate * Clock::FrameTime());
    static constexpr float sprint = 18;  // metres per second
    runUpVelocity = Vector3::Forward * (sprint * runningSpeed);
    if (rigid) rigid->MoveTo(rigid->Position() + runUpVelocity * Clock::FrameTime());
}

// Flight

void RagdollController::FlyOrWait() {
    // The delays are counted one after the other, and a frame spent on either doesn't reach Fly. A
    // run-up leaves the second at 0, so then only the first counts.
    if (delayRotationAfterStart > 0) {
        currentRotationLerpSpeed = targetRotationLerpSpeed;
        delayRotationAfterStart -= Clock::FrameTime();
    } else if (delayInputAfterStart > 0) {
        delayInputAfterStart -= Clock::FrameTime();
    } else {
        return Fly();
    }
    if (ProjectTypeHelper::Is({Edition17})) TurnToward(Quaternion::Euler(flyingRotationEuler), 0.6f);
}

void RagdollController::Fly() {
    ReadInput();
    MoveCameraFPV();
    if (!bFlying) {
        targetCameraRotationFPV.z = 0;
        SetConstantForce(fallingConstantForce);  // the push to the side fades as it turns upright
        return TurnToward(fallingRotation);
    }
    if (cameraFPV) {
        // With this camera the roll from ReadInput is replaced by a gentler one: a drag of 100
        // gives 30 degrees instead of 90, and the camera leans 10 degrees the other way.
        const float roll = Clamp(0.3f * currentMouseDelta, -70.0f, 70.0f);
        flyingRotationEuler.z = rollsWithFinger ? -roll : roll;
        targetCameraRotationFPV.z = -roll / 3;
    }
    TurnToward(Quaternion::Euler(flyingRotationEuler));
    if (!ProjectTypeHelper::Is({Edition17})) CheckUpVelocity();
}

void RagdollController::FlyInRace() {
    ReadInput();
    CheckUpVelocity();
}

/// Holding flies, dragging rolls.
void RagdollController::ReadInput() {
    const PrimaryPointer pointer = Input::Pointer();
    // Not forced, so clips and force change just when the hold begins or ends. It must come before
    // the drag is measured, as it stores where the press began.
    SetFlying(pointer.held, false);
    SetInputParticles(pointer.held);
    if (!bFlying) return;
    currentMouseDelta = pointer.position.x - mouseDownPosX;
    const float roll = Clamp(currentMouseDelta, -90.0f, 90.0f);
    flyingRotationEuler.z = rollsWithFinger ? -roll : roll;
}

// Turns by a share of the angle still left, so the turn slows as it nears the attitude. With a
// frame of 0.02 s, a lerp speed of 5 and a factor of 0.6 the share is 0.06.
void RagdollController::TurnToward(const Quaternion& attitude, float rateFactor) {
    const float share = Clock::FrameTime() * currentRotationLerpSpeed * rateFactor;
    if (rigid) rigid->TurnTo(Slerp(rigid->Rotation(), attitude, share));
}

// Forcing replays the clips and restarts the drag even when the state stays the same; StopWaving
// needs that after it has changed the attitudes.
void RagdollController::SetFlying(bool state, bool force) {
    if (state == bFlying && !force) return;
    bFlying = state;
    if (state) mouseDownPosX = Input::Pointer().position.x;
    // Racing editions keep their clips and box and change the force alone.
    if (!ProjectTypeHelper::Is(RaceGroup)) {
        state ? PlayFlyingClips() : PlayFallingClips();
        if (auto* box = dynamic_cast<BoxCollider*>(collider.Get()))
            box->size = state ? colliderSizeFlying : colliderSizeFalling;
    }
    SetConstantForce(state ? flyingConstantForce : fallingConstantForce);
}

void RagdollController::PlayFlyingClips() {
    // The flag swallows one set of flying clips and is cleared by the same call, even when there
    // is no clip player, so the clips of the start aren't cut short.
    if (std::exchange(bypasFirstFlyingChange, false) || !anim) return;
    if (flyWaveHands) {
        SetClipSpeed("FlyWaveHandsLoop", 3);
        anim->CrossFade("FlyWaveHandsLoop", 0.3f);
        return;
    }
    SetClipSpeed("ArmsOut", 2);
    SetClipSpeed("FlyingLoop", 1);
    anim->CrossFade("ArmsOut", 0.1f);
    anim->Queue("FlyingLoop");
}

void RagdollController::PlayFallingClips() {
    if (!anim) return;
    SetClipSpeed("ArmsIn", 1);
    SetClipSpeed("FallingLoop", 1);
    anim->CrossFade("ArmsIn", 0.1f);
    anim->Queue("FallingLoop");
}

void RagdollController::SetInputParticles(bool state) {
    if (int(state) == inputParticlesState) return;
    inputParticlesState = state;
    for (ParticleSystem* particles : particlesOnInput)
        if (particles) particles->emitting = state;
}

/// Who climbs too fast is not pushed up any more.
void RagdollController::CheckUpVelocity() {
    Vector3 force = flyingConstantForce;
    // Decided afresh on each call, so the lift returns as soon as the climb is back within the
    // limit. Edition11 loses the lift but keeps its forward push.
    if (rigid && rigid->Velocity().y > maxUpVelocity) {
        force = fallingConstantForce;
        if (ProjectTypeHelper::Is({Edition11})) force.z = flyingConstantForce.z;
    }
    SetConstantForce(force);
}

void RagdollController::SetConstantForce(const Vector3& force) {
    if (ignoreConstantForce || !constantForce) return;
    // The force is written whole before the hard mode takes its part, so the pull doesn't add up
    // over frames. With a z of 0.5 the x loses about 319.
    constantForce->force = force;
    // The quaternion's z, on purpose, not an angle: the hard mode is tuned to it.
    if (hardMode) constantForce->force.x -= 666 * std::sin(Rotation().z);
}
