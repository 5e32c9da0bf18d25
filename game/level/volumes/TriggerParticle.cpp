/*
 * Answers contact with the volume by splashes and sounds. OnTriggerEnter either takes any
 * collider, with the nearest point of the volume as its place, or lets EnterPlayer pick out
 * riders, ragdolls and vehicles and a place for each. Both paths end in DoThings, which limits the
 * rate through t, shows the particles and calls MakeSounds. EnterPlayer may then switch off the
 * following camera.
 */
#include "game/level/volumes/TriggerParticle.h"
#include "game/core/edition/ProjectTypeHelper.h"

#include "game/characters/ragdoll/RagdollSimpleController.h"
#include "game/characters/ragdoll/RagdollSoundController.h"
#include "game/core/audio/SfxManager.h"
#include "game/core/particles/ParticleController.h"
#include "game/core/particles/ParticlesManager.h"
#include "game/level/PlayerTests.h"
#include "game/level/volumes/Splash.h"
#include "game/vehicles/cameras/CameraMoveSimple.h"
#include "game/vehicles/car/RearWheelDrive.h"
#include "game/vehicles/car/VehicleMotion.h"

using namespace engine;

/// Who dives is not followed.
static void StopCamera() {
    if (!ProjectTypeHelper::Is({Edition09})) return;
    if (auto* camera = FindFirst<CameraMoveSimple>()) camera->SetEnabled(false);
}

void TriggerParticle::OnTriggerEnter(Collider& other) {
    if (Clock::LevelTime() < delayComponent) return;
    if (workOnlyWithCarOrCharacer)
        EnterPlayer(other);
    else
        DoThings(other, PlaceOf(other));
}

/// Where the volume is nearest to it.
Vector3 TriggerParticle::PlaceOf(const Collider& other) const {
    return own->WorldBounds().Nearest(other.Position());
}

void TriggerParticle::EnterPlayer(Collider& other) {
    static constexpr EditionSet RidesOn = ProjectTypeHelper::RacingGroup;
    const RearWheelDrive* vehicle = VehicleOf(other);
    // The first match wins, so the order matters. A vehicle that has a ragdollController fails the
    // third test; its own colliders cause no splash unless a RagdollSimpleController is above
    // them.
    if (const auto* rider = other.Above<RagdollController>()) {
        DoThings(other, ProjectTypeHelper::Is(RidesOn) ? VehicleMotion::WorldPos() : rider->position());
    } else if (const auto* part = other.Above<RagdollSoundController>()) {
        DoThings(other, part->Position());
    } else if (vehicle && !vehicle->ragdollController) {
        DoThings(other, VehicleMotion::WorldPos());
        // A vehicle stops the camera only when a RagdollSimpleController sits below the collider.
        if (!other.Below<RagdollSimpleController>()) return;
    } else if (const auto* ragdoll = other.Above<RagdollSimpleController>()) {
        DoThings(other, PlaceOf(other));
        if (!ragdoll->canTriggerWin) return;
    } else {
        return;
    }
    // Reached even if DoThings dropped the splash because of its interval.
    StopCamera();
}

void TriggerParticle::DoThings(Collider& other, const Vector3& position) {
    using Type = ParticleController::Type;
    // With an interval of 0.2, a touch at 5.0 seconds sets t to 5.2, and one at 5.1 is dropped
    // together with its sound. This also merges the several colliders of one body that enter in
    // the same step.
    if (Clock::LevelTime() <= t) return;
    t = Clock::LevelTime() + intervalParticle;
    // This splash needs an attached body and finds its own place on the volume; the pooled ones
    // below need no body and use the position passed in.
    if (auto* particles = ParticlesManager::Instance(); particles && waterParticle && other.AttachedBody())
        ShowSplash(particles->hitWaterParticle, *own, other);
    if (auto* pools = ParticleController::Instance()) {
        if (waterParticle2) pools->ShowParticle(position, Type::waterSmallSplash);
        if (waterMudParticle) pools->ShowParticle(position, Type::waterMudSplash);
    }
    MakeSounds(other);
    // Only a touch that got past the interval test uses up the volume.
    if (onlyOnce) own->SetEnabled(false);
}

void TriggerParticle::MakeSounds(const Collider& other) {
    auto* sfx = SfxManager::Instance();
    if (sfx && (playWaterSoundForce || (playWaterSound && other.AttachedBody())))
        sfx->PlaySoundIfCan(SfxManager::ClipType::waterSplash, 1, 1, 0, startWaterSoundTime, false);
    // The list plays whether or not the common water sound did. The test for an empty list also
    // protects the index and the remainder below.
    if (!SfxManager::AudioEnabled() || particleAudio.empty()) return;
    if (AudioSource* sound = particleAudio[audioIndex]) sound->Play();
    // Three entries play as 0, 1, 2, 0; an empty one still uses its turn.
    audioIndex = (audioIndex + 1) % int(particleAudio.size());
}

DESCRIBE(TriggerParticle, Component) {
    FIELDS(waterParticle, waterParticle2, waterMudParticle, playWaterSound, playWaterSoundForce, startWaterSoundTime,
           workOnlyWithCarOrCharacer, onlyOnce, intervalParticle, particleAudio, delayComponent);
}
