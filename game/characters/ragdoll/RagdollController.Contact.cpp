/*
 * Answers the rig's contacts: vibration, events, then the change from flight to either a landing
 * on the feet or the physical ragdoll. The events are raised for each contact, while in some
 * editions what follows them happens at the first one only. The landing is a routine that steers
 * the body itself for a second and then ends the game through the vehicle.
 */
#include "game/characters/ragdoll/RagdollController.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/core/Clock.h"
#include "engine/physics/Physics.h"
#include "game/characters/ragdoll/HitPoints.h"
#include "game/core/audio/SfxManager.h"
#include "game/core/flow/GameManager.h"
#include "game/core/levels/LevelUpgrades.h"
#include "game/core/particles/ParticlesManager.h"
#include "game/core/utils/Touched.h"
#include "game/core/utils/Vibration.h"
#include "game/vehicles/VehicleLayers.h"
#include "game/vehicles/car/RearWheelDrive.h"

using namespace engine;

namespace {

constexpr EditionSet Lands = ProjectTypeHelper::RagdollGroup | RagdollController::RaceGroup | EditionSet{Edition17};

}  // namespace

void RagdollController::OnContactEnter(const Contact& contact) {
    static constexpr EditionSet OnlyFirstCounts = Lands | EditionSet{Edition09};
    NoteFirstContact();
    // Static shapes have no other body and so cause no vibration, nor do things on the vehicle's
    // own layers.
    if (contact.otherBody && GameManager::inGameplay && !VehicleLayers::IsOwnLayer(Touched(contact).layer))
        DoHitVibration(*contact.otherBody);
    onHitAction.Raise();
    OnRagdollFirstHitEvent.Raise();
    // In the editions listed, the first contact sets the flag and goes on, later ones stop here.
    // Elsewhere the flag isn't touched and each contact goes on.
    if (ProjectTypeHelper::Is(OnlyFirstCounts) && std::exchange(ragdollHit, true)) return;
    SwitchAtContact();
    if (ProjectTypeHelper::Is({Edition11})) MarkGround(contact);
    if (!ProjectTypeHelper::Is(WithoutHitPoints)) ShowHitPoints(contact);
}

void RagdollController::NoteFirstContact() {
    if (firstHitDone) return;
    firstHitDone = true;
    auto* sfx = SfxManager::Instance();
    if (sfx && rearWheelDrive && ProjectTypeHelper::Is({Edition04})) sfx->StopSound(rearWheelDrive->flyLoopClip());
}

// The limits belong to the lighter step: a mass of 20 is light, 100 is medium, anything above is
// heavy.
void RagdollController::DoHitVibration(const Body& rigid) {
    if (rigid.mass <= 20)
        Vibration::PlayLightVibe();
    else if (rigid.mass <= 100)
        Vibration::PlayMediumVibe();
    else
        Vibration::PlayHeavyVibe();
}

// Feet need a win, upgrades that don't forbid the landing, a body, and an edition that lands. If
// one of these is lacking, the physical ragdoll takes over.
void RagdollController::SwitchAtContact() {
    const LevelUpgrades* upgrades = LevelUpgrades::Ins;
    const bool landsOnFeet = GameManager::win && upgrades && !upgrades->noLandingAnimation;
    if (rigid && landsOnFeet && ProjectTypeHelper::Is(Lands))
        StartRoutine(Land());
    else
        EnablePhysicRagdoll();
}

void RagdollController::MarkGround(const Contact& contact) const {
    const auto* effects = ParticlesManager::Instance();
    if (!effects || !effects->hitGroundParticle || contact.points.empty()) return;
    const Contact::Point& point = contact.points[0];
    // Lifted 0.1 along the normal, so that the mark doesn't lie in the surface itself.
    SceneObject* mark = CopyAt(effects->hitGroundParticle, point.position + point.normal * 0.1f,
                               Quaternion::Look(Vector3::Forward, point.normal));
    // As a child of what was hit, the mark goes along if that moves.
    mark->SetParent(contact.other->Host());
}

/// After a win the rig glides out on its feet.
Routine RagdollController::Land() {
    static constexpr float duration = 1;
    // From here on the rig is placed by GlideOut: shape and gravity are off so that they don't
    // work against the height set there, and the fall is dropped from the speed that fades.
    if (collider) collider->SetEnabled(false);
    Vector3 landingVelocity = rigid->Velocity();
    landingVelocity.y = 0;
    rigid->useGravity = false;
    for (float time = 0; time <= duration; time += Clock::FrameTime()) {
        co_await EndOfFrame();
        GlideOut(landingVelocity, time / duration);
    }
    // The last share may fall short of 1 and leave a little speed; a kinematic body no longer
    // drifts on with it.
    rigid->kinematic = true;
    if (anim) anim->Host()->SetActive(false);
    if (rearWheelDrive) rearWheelDrive->DoEndGame(false);
}

/// One frame of it; the share goes from 0 to 1.
void RagdollController::GlideOut(const Vector3& landingVelocity, float share) {
    static constexpr float heightOverGround = 1.2f;
    rigid->SetRotation(Slerp(rigid->Rotation(), Quaternion::Identity, 5 * Clock::FrameTime()));
    rigid->SetSpin({});
    // Fades evenly: 10 m/s at the start are 5 at half the time. The clip slows along with it, from
    // 2 to 1.25 by then.
    rigid->SetVelocity(landingVelocity * (1 - share));
    if (anim && !IsClipPlaying("LandingLoop")) anim->Play("LandingLoop");
    SetClipSpeed("LandingLoop", Lerp(2, 0.5f, share));
    Vector3 place = rigid->Position();
    // Triggers are ignored, so that a volume in the way isn't taken for ground. With nothing
    // below, the height stays as it is for this frame.
    const auto ground = Physics::Ray(place, Vector3::Down, Physics::Endless, Physics::Visible(), Triggers::Ignore);
    if (!ground) return;
    place.y = ground->point.y + heightOverGround;
    rigid->SetPosition(place);
}
