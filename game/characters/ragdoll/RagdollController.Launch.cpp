/*
 * Takes the rider from the tap to the throw. HandleJump decides by edition whether listeners are
 * merely told or JumpRagdollCor runs, which waits for the tap clip and the intro, releases the
 * rider at launch velocity and then throws the ragdoll's bones. The throw needs the physical
 * ragdoll, so EnablePhysicRagdoll must come before it. Custom force and torque are drawn
 * beforehand and kept in fields until the throw reads them.
 */
#include "game/characters/ragdoll/RagdollController.h"
#include "engine/animation/ClipPlayer.h"
#include "game/characters/doctor/WeaponAnimationController.h"
#include "game/core/flow/GameManager.h"
#include "game/core/utils/RandomListVector3.h"
#include "game/core/utils/Vibration.h"
#include "game/economy/scoring/PointsManager.h"
#include "game/vehicles/intro/AnimationBeginningGame.h"

using namespace engine;

// The value is drawn from the range now and not at the throw. It is read by ThrowWithCustomTorque
// alone, so it has an effect only when a custom torque is set too.
void RagdollController::SetCustomAddForce(const Vector3& min, const Vector3& max) {
    isCustomAddForce = true;
    customAddForce = RandomVector3{min, max}.Random();
}

// Setting a torque also chooses the throw: JumpRagdollCor then calls ThrowWithCustomTorque instead
// of ThrowAllBones.
void RagdollController::SetCustomAddTorque(const Vector3& min, const Vector3& max) {
    isCustomAddTorque = true;
    customAddTorque = RandomVector3{min, max}.Random();
}

void RagdollController::HandleJump() {
    static constexpr EditionSet RidesOn = DrivenGroup | ProjectTypeHelper::SeatedGliders;
    if (ProjectTypeHelper::Is({Edition17})) return;
    if (anim) anim->Play("Jump");
    const auto* game = GameManager::Instance();
    // ReadFlyingBoost checks the same switch and leaves hardMode alone while it is on, so the
    // later boost reading doesn't undo this.
    if (game && game->FORCE_HARD_MODE_IN_EDITOR) hardMode = true;
    if (!ProjectTypeHelper::IsRagdollGroup()) TellJump();
    if (!ProjectTypeHelper::Is(RidesOn)) JumpRagdoll();
}

void RagdollController::JumpRagdoll() {
    if (vibrateOnJump) Vibration::PlayHeavyVibe();
    StartRoutine(JumpRagdollCor());
}

Routine RagdollController::JumpRagdollCor() {
    // EnableRagdoll returns at once when this is set, so it must be set before the first wait.
    ragdollEnabled = true;  // the vehicle can't throw it off any more
    if (USEOnTapAnimation) co_await PlayTapClip();
    co_await EndOfFrame();
    co_await PlayIntro();
    Release();
    if (USEScareAnimation && HasClip("Scare")) {
        anim->State("Scare")->speed = 1;
        anim->Play("Scare");
        while (IsClipPlaying("Scare")) co_await NextFrame();
        // The body has been free during the clip, so its velocity may have changed. Setting it
        // again makes the ragdoll inherit the full launch speed.
        SetLaunchVelocity();
    }
    if (!ProjectTypeHelper::IsRagdollGroup()) StartIntoFlight();
    if (auto* points = PointsManager::Instance()) points->StartAddAirTimePoints();
    // Shows the bones and gives them the rider's velocity. The throws below add to that, so they
    // have to come after.
    EnablePhysicRagdoll();
    if (!ProjectTypeHelper::Is(ShowsRagdoll)) isCustomAddTorque ? ThrowWithCustomTorque() : ThrowAllBones();
    if (auto* box = Get<BoxCollider>()) box->SetEnabled(false);
    TellJump();
}

// A clip named in onTapAnimation holds the jump back for kickDelay, however long the clip is. The
// fallback clip holds nothing back: the routine goes on while it plays.
Routine RagdollController::PlayTapClip() {
    if (!onTapAnimation.empty()) {
        if (anim) anim->CrossFade(onTapAnimation);
        co_await Seconds(kickDelay);
    } else if (HasClip("OnTapAnimation")) {
        anim->State("OnTapAnimation")->speed = 1;
        anim->Play("OnTapAnimation");
        anim->Queue("Idle");
    }
}

static float HitDelayOfSelectedWeapon() {
    const auto weapons = FindAll<WeaponAnimationController>();
    const auto selected = std::ranges::find_if(weapons, &WeaponAnimationController::selected);
    // With no weapon selected the delay is 0 and PlayIntro doesn't wait.
    return selected != weapons.end() ? (*selected)->hitDelay : 0;
}

/// What strikes the rider off: a weapon, or the level's opening.
Routine RagdollController::PlayIntro() {
    if (ProjectTypeHelper::Is({Edition27})) {
        const float delay = HitDelayOfSelectedWeapon();
        if (delay > 0) co_await RealSeconds(delay);
        co_return;
    }
    const Ref<AnimationBeginningGame> opening = FindFirst<AnimationBeginningGame>();
    if (!opening) co_return;
    opening->StartAnimation();
    if (USE_AnimationSeqOnTap) co_await AnimationSequenceCoro();
    // Waits at least one frame before isDuring is first looked at, and also stops when the opening
    // itself is gone.
    do co_await NextFrame();
    while (opening && opening->isDuring);
}

Routine RagdollController::AnimationSequenceCoro() {
    while (anim && !animationsSeqOnTap.empty()) {
        // A copy, because the step is used across several waits. It leaves the list only when
        // done, so the front is the next one to play, and a list once played is empty for a later
        // jump.
        const AnimationSeq step = animationsSeqOnTap.front();
        co_await Seconds(step.delayBefore);
        SetClipSpeed(step.animationName.c_str(), 1);
        anim->Play(step.animationName);
        co_await EndOfFrame();
        while (IsClipPlaying(step.animationName.c_str())) co_await NextFrame();
        co_await Seconds(step.delayAfter);
        animationsSeqOnTap.erase(animationsSeqOnTap.begin());
    }
}

// The order matters: the body must be free before it gets a velocity, and the boost reading may
// replace startingVelocity, which SetLaunchVelocity then uses.
void RagdollController::Release() {
    LeaveRunUp();
    if (ProjectTypeHelper::Is(RaceGroup))
        SetBoostParameters();
    else
        StartDriving();
    SetLaunchVelocity();
}

void RagdollController::SetLaunchVelocity() {
    // One metre per second upward is added: (0, 5, 20) launches as (0, 6, 20).
    if (rigid) rigid->SetVelocity(startingVelocity + Vector3::Up);
}

// The throw, whatever the weight of each bone

void RagdollController::ThrowAllBones() {
    Random& random = Random::Shared();
    for (Body* bone : ragdollChildsRigids) {
        const Vector3 push = random.InSphere() * 5;
        // The sideways part is dropped, so the push scatters bones up, down, forward and back,
        // while the spin goes about any axis.
        Push(bone, {0, push.y, push.z});
        Spin(bone, random.InSphere() * 5);
        if (addRagdollMoreTorque && bone != ragdollMainRigid) SpinHard(bone, startRagdollMaxAngular, random.InSphere());
    }
    // The main body was left out of the hard spin in the loop and gets a stronger one here: with
    // startRagdollMaxAngular at 20 its limit is 50.
    if (addRagdollMoreTorque) SpinHard(ragdollMainRigid, 2.5f * startRagdollMaxAngular, random.InSphere());
}

void RagdollController::ThrowWithCustomTorque() {
    Random& random = Random::Shared();
    for (Body* bone : ragdollChildsRigids) {
        if (bone == ragdollMainRigid) continue;
        if (addRagdollMoreTorque)
            SpinHard(bone, startRagdollMaxAngular, random.InSphere());
        else
            Spin(bone, random.InSphere() * 5);
    }
    if (isCustomAddForce) {
        // The force goes to chest and head, and to the main body just when both are missing, so it
        // isn't lost.
        if (!ragdollChest && !ragdollHead) Push(ragdollMainRigid, customAddForce);
        Push(ragdollChest, customAddForce);
        Push(ragdollHead, customAddForce);
    }
    for (Body* body : {ragdollMainRigid.Get(), ragdollChest.Get(), ragdollHead.Get()}) {
        // With more torque the custom value acts as a direction that is scaled up: (2, 0, 0) with
        // a startRagdollMaxAngular of 10 spins by (20, 0, 0), without it by (2, 0, 0).
        if (addRagdollMoreTorque)
            SpinHard(body, startRagdollMaxAngular, customAddTorque);
        else
            Spin(body, customAddTorque);
    }
}

void RagdollController::Push(Body* body, const Vector3& velocity) const {
    // An absent body is skipped, so callers may pass a chest or head the character doesn't have.
    if (body) body->AddForce(velocity, ForceMode::VelocityChange, useRelativeForceTorque ? Space::Own : Space::World);
}

void RagdollController::Spin(Body* body, const Vector3& spin) const {
    if (body) body->AddTorque(spin, ForceMode::VelocityChange, useRelativeForceTorque ? Space::Own : Space::World);
}

void RagdollController::SpinHard(Body* body, float most, const Vector3& direction) const {
    // The limit is raised first, or the body's old one could cut the spin short.
    if (body) body->maxSpin = most;
    Spin(body, direction * most);
}
