/*
 * Turns the vehicle's contacts into the end of its flight: hit sounds, points, damage, braking and
 * the rider's fall. OnContactEnter sorts out what doesn't count and then calls the steps in a
 * fixed order. CountHit comes first because it sets landing, which BrakeAfterLanding needs, and
 * EndFlightControls relies on afterJumpWithDelay from the same contact. OnContactStay only makes
 * sparks while the vehicle scrapes along. EnableWaterVelocity is a separate end, for falling into
 * water.
 */
#include "game/vehicles/car/RearWheelDrive.h"

#include "engine/math/Random.h"
#include "engine/render/Camera.h"
#include "game/characters/ragdoll/RagdollController.h"
#include "game/core/audio/PlaySfx.h"
#include "game/core/audio/SfxManager.h"
#include "game/core/flow/GameManager.h"
#include "game/core/particles/ParticleController.h"
#include "game/core/utils/Touched.h"
#include "game/core/utils/Vibration.h"
#include "game/economy/scoring/PointsManager.h"
#include "game/level/particles/EffectMaker.h"
#include "game/vehicles/damage/CarDamageController.h"
#include "game/vehicles/damage/RigidEventSender.h"
#include "game/vehicles/intro/AnimationBeginningGame.h"

using namespace engine;

namespace {

/// Hits sound like those of a body.
constexpr EditionSet BodyHits =
    RearWheelDrive::OnFootGroup | RearWheelDrive::Bikes |
    EditionSet{Edition00, Edition09, Edition12, Edition14, Edition15, Edition18, Edition22, Edition26};
constexpr EditionSet SilentHits = ProjectTypeHelper::RacingGroup | EditionSet{Edition33};

/// Down the ramp to where the rider is thrown off: a quick vehicle touches it here and there, but hasn't landed.
bool IsOnWayToThrow() {
    const auto openings = FindAll<AnimationBeginningGame>();
    return std::ranges::any_of(openings, [](const AnimationBeginningGame* o) { return o->useTrigger && o->isDuring; });
}

}  // namespace

bool RearWheelDrive::IsIgnored(const SceneObject& other) const {
    return INACTIVE || other.tag == ignoreHitCarTag || other.tag == mainCameraTag;
}

void RearWheelDrive::OnContactEnter(const Contact& contact) {
    SceneObject& other = Touched(contact);
    if (IsIgnored(other)) return;
    const bool isForeign = !IsOwnLayer(other.layer);
    // Contacts with the vehicle's own layers give neither sound nor points.
    const bool isRun = GameManager::inGameplay && isForeign;
    // While the counter is above zero the vehicle can still sound, vibrate and brake, but the hit
    // isn't counted, scored or added to the damage.
    if (undestroyableSemafor > 0) {
        if (afterJump && contact.otherBody && isRun) DoHitVibration(*contact.otherBody);
        if (afterJump && TimeSinceJump() > 0.5) {
            StopAirTime();
            sound.StopWind();
            if (isRun && PlayHitSound(contact.otherBody ? contact.otherBody->mass : 0)) Vibration::PlayMediumVibe();
        }
        // Here braking waits until the vehicle is slower than 5 m/s; a missing body counts as
        // slow.
        if (!braking && (!rigid || rigid->Velocity().Length() < 5)) EnableBraking();
        return;
    }
    if (!afterJump || IsOnWayToThrow()) return;
    TryDisableInputConstantForce();
    // A touch soon after the jump is no landing yet. One at 0.8 seconds counts, but not in
    // Edition16, which waits for more than 1.25.
    afterJumpWithDelay = TimeSinceJump() > (ProjectTypeHelper::Is({Edition16}) ? 1.25 : 0.5);
    if (afterJumpWithDelay) CountHit(contact);
    const bool isHeard = afterJumpWithDelay && isRun;
    if (contact.otherBody) {
        if (rigid) rigid->interpolation = Interpolation::Interpolate;
        // Not tied to the delay: an object touched right after the jump scores too.
        if (isForeign) ScoreHit(other, contact);
        if (isHeard && PlayHitSound(contact.otherBody->mass)) Vibration::PlayMediumVibe();
        EndFlightControls();
        if (!ragdollController) BrakeAfterLanding();
    }
    // A contact with a body comes through here as well. PlayHitSound then refuses, since its pause
    // has just begun, and EndFlightControls is held back by its own flag, so nothing plays or ends
    // twice.
    if (isHeard && PlayHitSound(0)) Vibration::PlayMediumVibe();
    EndFlightControls();
    additionalEvents.OnCollision(true);
    BrakeAfterLanding();
}

/// The first one ends the flight, throws the rider off and is the landing.
void RearWheelDrive::CountHit(const Contact& contact) {
    const bool losesDummy = ProjectTypeHelper::Is({Edition09});
    if (!firstHitDone) {
        // With a ragdoll this leaves the flag false, so a later contact can come in here again.
        firstHitDone = !HasRagdoll();
        SetFlyingAnimation(false);
        if (losesDummy && firstHitDone) StartRoutine(ModifyAngularDragCor(), "ModifyAngularDragCor");
    }
    // Toy cars that are already braking don't begin a landing.
    if (!braking || !ProjectTypeHelper::Is(ToyCars)) landing = true;
    if (landing && carDamageController) carDamageController->AddCollisionVector(contact.relativeVelocity);
    if (ragdollController)
        ThrowOffRider(losesDummy || contact.otherBody);
    else
        StopAirTime();
}

/// Where a rider flies on, his own landing ends it.
void RearWheelDrive::StopAirTime() const {
    // Without a ragdoll, only the bikes and Edition09 stop the points here.
    if (ragdollController || !ProjectTypeHelper::Is(Bikes | EditionSet{Edition09})) return;
    if (auto* points = PointsManager::Instance()) points->StopAirTimePoints();
}

void RearWheelDrive::ScoreHit(SceneObject& other, const Contact& contact) {
    // The tag marks an object as used up, so it scores once however often it is hit. Cargo that
    // may hit the car gets the same tag in advance, in CollectPieces.
    if (other.tag == hitPointAddedTag) return;
    other.tag = hitPointAddedTag;
    auto* points = PointsManager::Instance();
    if (points && !contact.points.empty()) points->ShowHitNotification(contact.points[0].position, true);
}

void RearWheelDrive::EndFlightControls() {
    // Runs once, at the first contact that comes late enough; an earlier touch leaves the player
    // in control.
    if (afterFirstHit || !afterJumpWithDelay) return;
    if (disableAllWheelOnFirstHit) DisableAllWheels();
    currentMouseDelta = 0;
    if (constForce && CanUseTurnOnInput()) constForce->SetEnabled(false);
    afterFirstHit = true;
    sound.StopWind();
    SetFlyingAnimation(false);
    TryRevertCenterOfMass();
    additionalEvents.OnFirstCollision(true);
}

void RearWheelDrive::BrakeAfterLanding() {
    // A kinematic body isn't moved by forces, so it isn't braked.
    if (landing && !braking && !(rigid && rigid->kinematic)) EnableBraking();
}

void RearWheelDrive::OnContactStay(const Contact& contact) {
    const SceneObject& other = Touched(contact);
    if (undestroyableSemafor > 0 || IsIgnored(other) || !afterJump || IsOwnLayer(other.layer)) return;
    // One time is shared by all contacts, so scraping along several things at once makes no more
    // bursts than one.
    if (Clock::Time() - lastParticleShow < particleMinInterwal) return;
    lastParticleShow = Clock::Time();
    // Faster scraping gives more sparks: 8 for each point at 20 m/s, none at 1 m/s.
    const int count = RoundToInt(currentRigidbodySpeedMagnitudeMS * 0.4f);
    auto* particles = ParticleController::Instance();
    for (size_t i = 0; i < contact.points.size(); ++i) {
        const Contact::Point& point = contact.points[i];
        if (particles) particles->ShowParticle(point.position, ParticleController::Type::sparkles, count);
        if (DEBUG)
            Log::Error("i = " + std::to_string(i) + "collision.contacts[i].otherCollider " + point.other->Describe() +
                       ", collision.contacts[i].thisCollider " + point.own->Describe() +
                       ", layer = " + std::to_string(other.layer));
    }
}

bool RearWheelDrive::PlayHitSound(float mass) {
    using Clip = SfxManager::ClipType;
    auto* sfx = SfxManager::Instance();
    if (!sfx || Clock::Time() < allowNextHitSoundTime) return false;
    // The pause of 0.15 seconds keeps a tumble with many contacts from stacking up sounds.
    allowNextHitSoundTime = Clock::Time() + 0.15;
    if (ProjectTypeHelper::Is(SilentHits)) return false;
    if (ProjectTypeHelper::Is({Edition32})) {
        sfx->PlayRagdollHit(1);
        return true;
    }
    const bool isBody = ProjectTypeHelper::Is(BodyHits);
    // The horn needs a heavy partner. Contacts without a body pass a mass of 0 and get an ordinary
    // clip.
    if (!isBody && mass > 499) {
        sfx->PlaySound(Clip::carHitHorn);
        return true;
    }
    Random& random = Random::Shared();
    // Counts on from the first clip of a row, so the clips after ragdollHit4 and carHit1 have to
    // keep their order in ClipType.
    const int clip = isBody ? int(Clip::ragdollHit4) + random.Range(0, 4) : int(Clip::carHit1) + random.Range(0, 3);
    sfx->PlaySound(Clip(clip), GetHitSoundVolume(), random.Range(0.95f, 1.1f));
    return true;
}

float RearWheelDrive::GetHitSoundVolume() const {
    const Camera* camera = Camera::Main();
    const float distance = camera ? Distance(camera->Position(), Position()) : 0;
    // Full volume below 10, then a drop to 0.67 at 10 and 0.34 at 20, and silence from a little
    // over 30. Without a camera the distance is 0, so the sound is at full volume.
    return distance < 10 ? 1 : Clamp01(1 - 0.033f * distance);
}

void RearWheelDrive::DoHitVibration(const Body& other) {
    RagdollController::DoHitVibration(other);
}

Routine RearWheelDrive::EnableDamageCollisions(float delay) {
    co_await Seconds(delay);
    if (carDamageController) carDamageController->EnableCollislions();
    // Static, so it opens the events for all senders, even when this vehicle has no damage
    // controller.
    RigidEventSender::AllowSendEvents = true;
}

/// A landing bike stops spinning at once and gets its freedom back over a few seconds.
Routine RearWheelDrive::ModifyAngularDragCor() {
    // Kept before the change, as the loop leads back to it. A drag of 0.05 jumps to 2.5, falls by
    // 2 each second and is back after about 1.2 seconds.
    const float drag = rigid->angularDrag;
    rigid->angularDrag *= 50;
    while (std::abs(rigid->angularDrag - drag) > 0.1f) {
        co_await NextFrame();
        rigid->angularDrag = MoveToward(rigid->angularDrag, drag, 2 * Clock::FrameTime());
    }
    rigid->angularDrag = drag;
}

void RearWheelDrive::EnableWaterVelocity(const Vector3& hitPoint) {
    isOnWaterHit = true;
    PlaySfx(SfxManager::ClipType::waterSplash);
    if (auto* effects = Effects::EffectMaker::Instance()) effects->Show(Effects::EffectTypeEnum::WaterSplash, hitPoint);
    if (constForce) constForce->SetEnabled(false);
    // With a ragdoll its controller takes over: the vehicle keeps its speed and drag, and the
    // event below isn't raised from here.
    if (HasRagdoll()) return ragdollController->EnableWaterVelocity();
    StopAirTime();
    if (rigid) {
        rigid->SetVelocity(rigid->Velocity() * waterVelocityFactor);
        // Spin keeps twice the share that velocity keeps: a factor of 0.3 leaves 30 percent of the
        // speed and 60 percent of the spin. Above 0.5 the spin would grow.
        rigid->SetSpin(rigid->Spin() * (2 * waterVelocityFactor));
        rigid->drag = rigid->angularDrag = waterDragFactor;
    }
    OnWaterTriggeredEvent.Raise();
}
