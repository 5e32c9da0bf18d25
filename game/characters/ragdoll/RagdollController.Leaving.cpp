/*
 * Takes the rider off its vehicle and swaps the animated rig for the physical ragdoll.
 * EnableRagdoll either goes straight to physics or starts Detach or Tilt, in which the rig leaves
 * still animated; EnablePhysicRagdoll makes the final swap, handing over pose, velocity and
 * camera. Three flags mark how far this has come: ragdollEnabled, animatedRagdollEnabled and
 * physicRagdollEnabled. They also decide which bodies MovingBodies returns, so that water and
 * outside velocities reach the right ones.
 */
#include "game/characters/ragdoll/RagdollController.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/core/Clock.h"
#include "engine/render/effects/Trail.h"
#include "game/characters/ragdoll/Bones.h"
#include "game/characters/ragdoll/DontGoThroughThings.h"
#include "game/core/levels/LevelSelectController.h"
#include "game/core/picture/QualityManager.h"
#include "game/economy/scoring/PointsManager.h"
#include "game/racing/track_race/GameplayAnimController.h"
#include "game/services/bridge/DebugController.h"
#include "game/vehicles/CurrentVehicle.h"
#include "game/vehicles/cameras/CameraMove.h"
#include "game/vehicles/car/RearWheelDrive.h"
#include "game/vehicles/hud/SpeedParticlesController.h"

using namespace engine;

/// Also with the lines that show its speed.
static void FollowWithCamera(Body* body) {
    // Called with the rig's body when it leaves and with the ragdoll's main body after the swap,
    // so the view passes from one to the other.
    if (auto* camera = CameraMove::Instance()) camera->targetRigid = body;
    if (auto* speedLines = SpeedParticlesController::Instance()) speedLines->bodyRigid = body;
}

void RagdollController::EnableRagdoll(bool enablePhysicRagdoll) {
    // Leaving happens once. JumpRagdollCor sets the same flag, so a rider that has jumped isn't
    // taken off a second time.
    if (ragdollEnabled) return;
    DisableCameraFPV();
    ragdollEnabled = true;
    // Without a clip player there is no rig to leave animated, so the physical ragdoll is the only
    // way.
    if (enablePhysicRagdoll || !anim)
        EnablePhysicRagdoll();
    else
        StartRoutine(ProjectTypeHelper::Is(ProjectTypeHelper::GliderGroup | ProjectTypeHelper::RagdollGroup) ? Detach()
                                                                                                             : Tilt());
}

// Must run before the host is taken from its parent, or the pieces would leave with the rider.
// Without a rearWheelDrive they go to the top of the scene. EnablePhysicRagdoll calls it again
// after Detach or Tilt, which just sets the parent once more.
void RagdollController::HandBackVehiclePieces() {
    for (SceneObject* piece : {vehicleTrans.Get(), vehicleTrans2.Get()}) {
        if (!piece) continue;
        if (anim) anim->SetEnabled(false);
        piece->SetParent(rearWheelDrive ? rearWheelDrive->Host() : nullptr);
    }
}

// The body stays kinematic for half a second, then is freed and pushed a frame later. It becomes
// solid about a second after the start and until then passes through the vehicle it leaves.
Routine RagdollController::Detach() {
    HandBackVehiclePieces();
    FollowWithCamera(rigid);
    Host()->SetParent(nullptr);
    co_await Seconds(0.5);
    if (rigid) rigid->kinematic = false;
    animatedRagdollEnabled = true;
    co_await EndOfFrame();
    // Added to what it has: (0, 0, 20) becomes (0, 0.25, 25).
    if (rigid) rigid->SetVelocity(rigid->Velocity() + Vector3(0, 0.25f, 5));
    // Not with the vehicle's start: until a finger comes down it sits there.
    auto* points = ProjectTypeHelper::Is(ProjectTypeHelper::SeatedGliders) ? PointsManager::Instance() : nullptr;
    if (points && !isRunningStage) points->StartAddAirTimePoints();
    co_await Seconds(0.5);
    SetSolid(true);
}

/// The rider leans back until it falls off.
Routine RagdollController::Tilt() {
    HandBackVehiclePieces();
    if (!ProjectTypeHelper::Is({Edition09})) FollowWithCamera(rigid);
    if (HasClip("JetpackStart") && HasClip("JetpackLoop")) {
        SetClipSpeed("JetpackStart", 1);
        SetClipSpeed("JetpackLoop", 1);
        anim->Play("JetpackStart");
        anim->Queue("JetpackLoop");
    }
    const Quaternion upright = Rotation(), leaning = Quaternion::Euler(-45, 0, 0);
    // The share grows by 4 a second, so leaning takes about a quarter of a second. With frames of
    // 0.02 s it goes 0, 0.08 and so on to 0.88, and the next value, 0.96, ends the loop.
    for (float share = 0; share < 0.95f;) {
        SetRotation(Blend(upright, leaning, share));
        share += 4 * Clock::FrameTime();
        co_await EndOfFrame();
    }
    co_await EndOfFrame();
    JumpOff();
    co_await Seconds(0.2);
    SetSolid(true);
}

void RagdollController::JumpOff() {
    static const Vector3 push{0, 2.5f, 0};
    Host()->SetParent(nullptr);
    animatedRagdollEnabled = true;
    if (!rigid) return;
    rigid->kinematic = false;
    rigid->detection = Detection::Continuous;
    rigid->interpolation = Interpolation::Interpolate;
    if (!vehicleRigid) return;
    // The rider takes the vehicle's velocity plus the push, and the vehicle loses the same amount.
    // At (0, 0, 20) the rider gets (0, 2.5, 20) and the vehicle (0, -2.5, 20). The rider's must be
    // set first, since the next line changes the value it reads.
    rigid->SetVelocity(vehicleRigid->Velocity() + push);
    vehicleRigid->SetVelocity(vehicleRigid->Velocity() - push);
}

void RagdollController::EnablePhysicRagdoll() {
    static constexpr EditionSet SquashesRig = ProjectTypeHelper::GliderGroup | ProjectTypeHelper::RagdollGroup;
    // The swap is made once, whichever of the jump, EnableRagdoll or an outside call asks first.
    if (physicRagdollEnabled) return;
    HandBackVehiclePieces();
    Host()->SetParent(nullptr);
    DisableCameraFPV();
    // SetAnimTransScale may have squashed the rig. Its height is restored before SetRigidRagdoll
    // copies the pose.
    if (anim && !cameraFPV && ProjectTypeHelper::Is(SquashesRig)) anim->Host()->SetLocalScale(Vector3::One);
    if (collider && GameplayAnimController::Instance()) collider->SetEnabled(false);
    if (auto* points = PointsManager::Instance()) points->StopAirTimePoints();
    SetSolid(false);
    SetRigidRagdoll();
}

bool RagdollController::HasTrails() {
    return QualityManager::HqEnabled() && !DebugController::GetDebugValue(DebugValueType::MARKETING_BUILD);
}

/// The ragdoll takes over from the rig.
void RagdollController::SetRigidRagdoll() {
    // The host has just been detached, so its parent is empty and the trails move to the top of
    // the scene, where hiding the rig doesn't take them along.
    if (HasTrails())
        for (Trail* trail : trails)
            if (trail) trail->Host()->SetParent(Host()->Parent());
    if (rearWheelDrive) rearWheelDrive->EnableBraking();
    // From here on position() and velocity() answer for the ragdoll's main body.
    physicRagdollEnabled = true;
    // The flag settles whether the ragdoll is made active before the pose is copied onto it or
    // after.
    if (ragdollFix) ShowRagdoll();
    TakeOverPose();
    if (!ragdollFix) ShowRagdoll();
    HandOverVelocity();
    if (!ProjectTypeHelper::Is({Edition09})) FollowWithCamera(ragdollMainRigid);
    // Comes after the velocity was handed over, because that is read from this body while it still
    // moves freely.
    if (rigid) rigid->kinematic = true;
    if (ragdollMainRigid) target = ragdollMainRigid->Host();
    if (!ProjectTypeHelper::Is(ShowsRagdoll)) StartRoutine(ReleaseGuard());
}

void RagdollController::ShowRagdoll() {
    if (!ragdollObject) return;
    ragdollObject->SetParent(nullptr);
    ragdollObject->SetActive(true);
}

void RagdollController::TakeOverPose() {
    if (!anim) return;
    // The pose has to be copied while the rig is still there; the next line switches it off.
    if (!noCopyPosToRagdoll) Bones::CopyPose(animationChilds, ragdollChilds);
    if (!ProjectTypeHelper::Is(ShowsRagdoll)) anim->Host()->SetActive(false);
}

void RagdollController::HandOverVelocity() {
    // A rider still carried along has no speed of its own, so the vehicle's velocity and spin are
    // used. With neither body the ragdoll starts at rest.
    const Body* source = rigid && rigid->Velocity().Length() > 0 ? rigid : vehicleRigid;
    Bones::Release(ragdollChildsRigids, source ? source->Velocity() : Vector3(), source ? source->Spin() : Vector3());
}

/// Once it has flown free, nothing holds the ragdoll back. Where the goal moves, the run soon begins anew.
Routine RagdollController::ReleaseGuard() {
    // Counted in real time, so slow motion doesn't keep the guard on for longer.
    co_await RealSeconds(0.5);
    if (dontGoThroughThings) dontGoThroughThings->SetEnabled(false);
    auto* levels = LevelSelectController::Instance();
    if (!levels || !ProjectTypeHelper::Is(ProjectTypeHelper::GliderGroup | ProjectTypeHelper::RagdollGroup)) co_return;
    if (!levels->MovingTarget()) co_return;
    co_await Seconds(3);
    if (RearWheelDrive* vehicle = CurrentVehicle()) vehicle->SoftResetGameplay(false);
}

// Services for others

void RagdollController::EnableWaterVelocity() {
    static constexpr float drag = 2;
    for (Body* body : MovingBodies()) {
        // Called again it slows again: (0, -8, 20) becomes (0, -2, 5), and a second call leaves a
        // sixteenth. The drag is set to a fixed value and doesn't grow.
        body->SetVelocity(body->Velocity() * 0.25f);
        body->SetSpin(body->Spin() * 0.5f);
        body->drag = body->angularDrag = drag;
    }
}

void RagdollController::SetWholeRagdollVelocity(const Vector3& velocity) {
    for (Body* body : MovingBodies()) body->SetVelocity(velocity);
}

/// All of the ragdoll, or the rig's own once it has been asked to leave. Each once.
std::vector<Body*> RagdollController::MovingBodies() const {
    std::vector<Body*> bodies;
    // The main body goes in first and is skipped among the bones; listed twice, it would be slowed
    // twice in water. Before the rider has left, the list is empty and the callers do nothing.
    if (physicRagdollEnabled) {
        bodies.push_back(ragdollMainRigid);
        for (Body* bone : ragdollChildsRigids)
            if (bone != ragdollMainRigid) bodies.push_back(bone);
    } else if (ragdollEnabled) {
        bodies.push_back(rigid);
    }
    std::erase(bodies, nullptr);
    return bodies;
}

void RagdollController::SetAnimTransScale(float scale) {
    if (!anim || cameraFPV || !ProjectTypeHelper::Is(ProjectTypeHelper::GliderGroup | ProjectTypeHelper::RagdollGroup))
        return;
    // Only the height is squashed, and by a quarter at most: 0.5 is taken as 0.75.
    anim->Host()->SetLocalScale({1, Clamp(scale, 0.75f, 1.0f), 1});
}
