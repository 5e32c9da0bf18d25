/*
 * Prepares the rider and answers where it is and how fast it moves. OnStart finds the body and
 * collider and puts effects and flags in their waiting state; StartInvoked then pairs rig and
 * ragdoll, either at once or whenever a character is loaded. The ragdoll's bones wait as kinematic
 * bodies until the swap. position() and velocity() choose among vehicle, rig and ragdoll by the
 * flags set when the rider leaves.
 */
#include "game/characters/ragdoll/RagdollController.h"

#include "engine/animation/ClipPlayer.h"
#include "engine/render/Camera.h"
#include "engine/render/effects/ParticleSystem.h"
#include "engine/render/effects/Trail.h"
#include "game/characters/ragdoll/Bones.h"
#include "game/characters/ragdoll/DontGoThroughThings.h"
#include "game/characters/ragdoll/RagdollSoundController.h"
#include "game/characters/roster/CharacterContaigner.h"
#include "game/characters/roster/CharacterManager.h"
#include "game/level/math_gates/MathMultiplierController.h"
#include "game/level/props/AffectOnKinematicRigids.h"
#include "game/vehicles/car/RearWheelDrive.h"
#include "game/vehicles/steering/RigidMoveOnInput.h"

using namespace engine;
using Game::Character::CharacterContaigner;
using Game::Character::CharacterManager;

void RagdollController::OnCreate() {
    Ins = this;
    firstHitDone = false;
    // The host is the target until SetRigidRagdoll passes it on to the ragdoll's main body.
    target = Host();
    if (anim) anim->playOnActivate = false;
}

void RagdollController::OnStart() {
    if (cameraFPV) {
        defaultFieldOfViewFPV = cameraFPV->fieldOfView;
        cameraFPV->Host()->SetActive(false);
    }
    PrepareTrails();
    // All start silent: the first list is switched on after the rotation delay, the second follows
    // the hold.
    for (const auto* list : {&particlesAfterJump, &particlesOnInput})
        for (ParticleSystem* particles : *list)
            if (particles) particles->emitting = false;
    InitKiwaDoGraczaInterval();
    fallingRotation = Quaternion::Euler(fallingAngleX(), 0, 0);
    flyingRotationEuler = {flyingAngleX(), 0, 0};
    // Has to be found before StartInvoked runs, which sets its interpolation.
    rigid = Get<Body>();
    auto* box = Get<BoxCollider>();
    // A box is preferred because SetFlying can resize it; another collider is used as it is. The
    // falling box is narrower: a width of 1 becomes 0.7.
    collider = box ? box : Get<Collider>();
    if (box) {
        colliderSizeFlying = colliderSizeFalling = box->size;
        colliderSizeFalling.x *= 0.7f;
    }
    // While riding the collider is a trigger and pushes nothing. Detach and Tilt make it solid
    // once the rider is clear.
    SetSolid(false);
    ragdollEnabled = physicRagdollEnabled = false;
    // With the manager, the bones wait for the first character. The handler may be called again,
    // so StartInvoked has to bear repeating.
    if (useCharacterManager)
        CharacterManager::CharacterLoadedEvent.Subscribe(this, &RagdollController::CharacterLoaded);
    else
        StartInvoked();
}

void RagdollController::PrepareTrails() {
    // The list then stays empty, and the code that shows or moves trails finds nothing to do.
    if (ProjectTypeHelper::IsRacingGroup()) return;
    for (Trail* trail : AllBelow<Trail>()) {
        trail->emitting = false;
        trails.push_back(trail);
    }
}

// The references must be replaced before StartInvoked, which builds the bone lists from them. The
// rig itself is not replaced.
void RagdollController::CharacterLoaded(CharacterContaigner* container) {
    ragdollObject = container->ragdollObject;
    ragdollMainRigid = container->ragdollMainRigid;
    ragdollChest = container->ragdollChest;
    ragdollHead = container->ragdollHead;
    if (rearWheelDrive) rearWheelDrive->GrabAllColliders();
    StartInvoked();
}

/// Pairs the bones of rig and ragdoll; again for each character that is loaded.
void RagdollController::StartInvoked() {
    static constexpr EditionSet QuickInput = ProjectTypeHelper::RagdollGroup | EditionSet{Edition11, Edition17};
    // A missing ragdoll or rig gives an empty list, so the loops over bones simply do nothing.
    ragdollChilds = ragdollObject ? Bones::Below(*ragdollObject) : Bones::List();
    animationChilds = anim ? Bones::Below(*anim->Host()) : Bones::List();
    if (rigid) rigid->interpolation = OwnInterpolation();
    PrepareRagdoll();
    // WatchRagdoll uses the main body without asking, so the check has to be made here.
    if (ragdollMainRigid) WatchRagdoll();
    if (!anim) SetEnabled(false);
    PrepareConstantForce();
    // Overrides the delay that was set for these editions, until LeaveRunUp clears it.
    if (ProjectTypeHelper::Is(QuickInput)) delayInputAfterStart = 0.5f;
}

// Switched off when other code steers the rider or the vehicle; JumpOff turns it on again once the
// rider is free.
Interpolation RagdollController::OwnInterpolation() const {
    const bool isSteered = (rearWheelDrive && rearWheelDrive->CanUseRotateOnInput()) ||
                           MathMultiplierController::IsInstanceExists() || RigidMoveOnInput::CanMove;
    return isSteered || ProjectTypeHelper::Is({Edition21}) ? Interpolation::None : Interpolation::Interpolate;
}

void RagdollController::PrepareRagdoll() {
    // Bodies of an earlier character must not stay in the list, which the throws and MovingBodies
    // go through.
    ragdollChildsRigids.clear();
    for (const SceneObject* bone : ragdollChilds)
        if (auto* body = bone->Get<Body>()) {
            body->kinematic = true;
            ragdollChildsRigids.push_back(body);
        }
    // Hidden only after its bones have been gathered; ShowRagdoll brings it back at the swap.
    if (ragdollObject && !ProjectTypeHelper::Is(ShowsRagdoll)) ragdollObject->SetActive(false);
    if (ragdollMainRigid && vehicleRigid && !ProjectTypeHelper::Is(ShowsRagdoll | EditionSet{Edition25}))
        ragdollMainRigid->Host()->SetRotation(vehicleRigid->Host()->Rotation());
}

/// What the ragdoll touches sounds, gives points, moves props and holds it back.
void RagdollController::WatchRagdoll() {
    static constexpr EditionSet PassesVehicle = ProjectTypeHelper::RagdollGroup | RaceGroup;
    SceneObject& main = *ragdollMainRigid->Host();
    ragdollMainRigid->detection = Detection::Continuous;
    // A main body that already has the component skips the whole branch, so a second call doesn't
    // go over the bones again.
    if (!main.Get<AffectOnKinematicRigids>()) {
        main.Add<AffectOnKinematicRigids>();
        if (ProjectTypeHelper::IsRagdollGroup())
            for (SceneObject* bone : ragdollChilds) bone->GetOrAdd<AffectOnKinematicRigids>();
    }
    auto* sounds = main.GetOrAdd<RagdollSoundController>();
    sounds->myRagdollController = this;
    if (!ProjectTypeHelper::Is(WithoutHitPoints)) sounds->addHitPoints = true;
    dontGoThroughThings = main.GetOrAdd<DontGoThroughThings>();
    // The mask is turned round: all layers but the vehicle's stay in it, so the guard doesn't stop
    // the ragdoll at its own vehicle.
    if (ProjectTypeHelper::Is(PassesVehicle) && !ProjectTypeHelper::Is({Edition20}))
        dontGoThroughThings->layerMask = {~Layers::Mask({"Car"}).bits};
}

void RagdollController::PrepareConstantForce() {
    // Without the component SetConstantForce returns at once, so these editions fly by other
    // means.
    if (ignoreConstantForce || ProjectTypeHelper::Is(DrivenGroup | EditionSet{Edition08})) return;
    constantForce = Host()->GetOrAdd<ConstantForce>();
    constantForce->SetEnabled(true);
}

static Body* Mover(const RagdollController& rider, Body* own) {
    // Asked first, because animatedRagdollEnabled may still be set after the swap. Before either
    // flag the vehicle carries the rider and answers for it.
    if (rider.physicRagdollEnabled) return rider.ragdollMainRigid;
    return rider.animatedRagdollEnabled ? own : rider.vehicleRigid.Get();
}

Vector3 RagdollController::position() const {
    const Body* mover = Mover(*this, rigid);
    // With no body to ask, the component's own place is given, while velocity() gives zero.
    return mover ? mover->Position() : Position();
}

Vector3 RagdollController::velocity() const {
    if (isRunningStage) return runUpVelocity;  // its body is moved, not pushed
    const Body* mover = Mover(*this, rigid);
    return mover ? mover->Velocity() : Vector3();
}

void RagdollController::SetSolid(bool solid) {
    // A trigger still notices contacts but lets things pass through.
    if (collider) collider->isTrigger = !solid;
}

void RagdollController::SetClipSpeed(const char* name, float speed) const {
    // A missing clip or clip player is passed over, so callers may set speeds without asking
    // HasClip first.
    if (ClipState* clip = anim ? anim->State(name) : nullptr) clip->speed = ClipPlayer::RealTimeSpeed(speed);
}

bool RagdollController::HasClip(const char* name) const {
    return anim && anim->Has(name);
}

bool RagdollController::IsClipPlaying(const char* name) const {
    return anim && anim->IsPlaying(name);
}

DESCRIBE(RagdollController, Component) {
    // Names the members that the component's description exposes. Running state such as
    // ragdollEnabled or bFlying is left out and is set by the code itself.
    FIELDS(useCharacterManager, anim, ragdollObject, ragdollMainRigid, ragdollChest, ragdollHead, ragdollFix,
           noCopyPosToRagdoll, vehicleRigid, rearWheelDrive, vehicleTrans, vehicleTrans2, speedStartAnim,
           useUpAndDownAnim, speedUpAndDownAnim, rideLoopCrossFadeDur, rideLoopQueue, USEIdleAnimations, flyWaveHands);
    FIELDS(USEOnTapAnimation, onTapAnimation, kickDelay, USEScareAnimation, USE_AnimationSeqOnTap, animationsSeqOnTap,
           vibrateOnJump, addRagdollMoreTorque, startRagdollMaxAngular, ignoreConstantForce, fallingConstantForce,
           flyingConstantForce, performanceFlyBoostMultiplier, boostMultiplier, hardMode, rollsWithFinger,
           particlesAfterJump, particlesOnInput, cameraFPV, cameraDelayFPV, cameraTransitionTimeFPV, isRunningStage,
           isRunning);
    OPERATIONS(StartDriving, HandleJump, JumpRagdoll, RunningStartEnd, EnableRagdoll, EnablePhysicRagdoll,
               EnableWaterVelocity);
}
