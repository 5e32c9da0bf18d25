/*
 * Plays the opening hit: a striking object or vehicle arrives, sounds play and props are thrown
 * loose. `AnimationEndCoro` sets the order, while `StartVehicle` and `DriveVehicle` bring a rigid
 * vehicle in and `OnTriggerEnter` can report the contact early. They share `isDuring`, `triggered`
 * and `vehicleRigid`, which the coroutine polls to learn that the hit has come.
 */
#include "game/vehicles/intro/AnimationBeginningGame.h"
#include "engine/physics/Collider.h"
#include "game/core/audio/SfxManager.h"
#include "game/core/edition/ProjectTypeHelper.h"
#include "game/core/ui/AnimLists.h"
#include "game/core/utils/Extensions.h"
#include "game/economy/upgrades/CarParameterManager.h"
#include "game/level/PlayerTests.h"
#include "game/level/volumes/SlowMotionZone.h"
#include "game/vehicles/CurrentVehicle.h"
#include "game/vehicles/car/RearWheelDrive.h"

using namespace engine;

static constexpr EditionSet WithRareSlowMotion{Edition28, Edition29, Edition36};

static float AvgUpgradesLvl() {
    const auto* upgrades = CarParameterManager::Instance();
    return upgrades ? upgrades->AvgUpgradesLvl() : 0;
}

Routine AnimationBeginningGame::AnimationEndCoro() {
    SetAllActive(enableObjectsOnStartAnimation, true);
    OnJump.Raise();
    // The props are released either here or after the hit, never at both places.
    if (relesedRigidsWillIgnoreActionTime) ReleaseRigidsAfterDelay();
    if (isRigidVehicle || !useTrigger)
        co_await Seconds(actionTime);
    else  // the vehicle comes by itself, and sooner the better it is
        for (float left = actionTime; left > 0 && !triggered; left -= Clock::FrameTime()) co_await NextFrame();

    if (!audioOnTap) PlayAudio();
    // Waits at least to the end of this frame, then until `DriveVehicle` drops the body or
    // something clears `isDuring`.
    if (isRigidVehicle) {
        do co_await EndOfFrame();
        while (isDuring && vehicleRigid);
    }
    isDuring = false;

    if (!relesedRigidsWillIgnoreActionTime) ReleaseRigidsAfterDelay();
    OnAnimationEnded.Raise();
    // The listed editions also need `SlowMotionEnabled`; the others slow down whenever the option
    // is set.
    if (useSlowMotionOnHit && (SlowMotionEnabled() || !ProjectTypeHelper::Is(WithRareSlowMotion)))
        StartRoutine(SlowMotionZone::SlowDown(1, 0.05f));
    // The slow motion runs as its own routine, so this delay doesn't wait for it to finish.
    co_await Seconds(onJumpEventDelay);
    OnJumpWithDelayEvent.Raise();
}

void AnimationBeginningGame::PlayAudio() {
    auto* sfx = SfxManager::Instance();
    if (hitAudioEnabled && sfx) sfx->PlaySound(clipType);
    Random& random = Random::Shared();
    if (SfxManager::AudioEnabled()) {
        if (hitAudio) hitAudio->Play();
        // The upper end is left out, so the index stays within the list; an empty slot plays
        // nothing.
        if (!hitSounds.empty())
            if (AudioSource* sound = hitSounds[random.Range(0, int(hitSounds.size()))]) sound->Play();
    }
    if (!onTapAudios.empty()) onTapAudios[random.Range(0, int(onTapAudios.size()))].Play(*Host());
}

void AnimationBeginningGame::ReleaseRigidsAfterDelay() {
    if (releaseRigidAdditionalDelay > 0)
        StartRoutine(ReleaseRigidCor());
    else
        ReleaseRigids();
}

Routine AnimationBeginningGame::ReleaseRigidCor() {
    // Counted in real time, so the slow motion of the hit doesn't stretch it.
    co_await RealSeconds(releaseRigidAdditionalDelay);
    ReleaseRigids();
}

void AnimationBeginningGame::ReleaseRigids() {
    OnRigidReleased.Raise();
    // A factor of 0.1 at average level 5 gives 1.5; a negative factor counts as 0 and leaves the
    // throw at 1.
    const float strength = 1 + std::max(usePowerupsMultiplierFactor, 0.0f) * AvgUpgradesLvl();
    for (Body* prop : releaseRigids) {
        if (!prop) continue;
        prop->Host()->SetParent(nullptr);
        // Has to come before the push, since a kinematic body doesn't react to forces.
        prop->kinematic = false;
        prop->AddForce(Extensions::Random(velocityMin, velocityMax) * strength, ForceMode::VelocityChange);
        if (addAngularVelocity) prop->SetSpin(Extensions::Random(angularMin, angularMax));
    }
}

void AnimationBeginningGame::StartVehicle() {
    if (!vehicleRigid) return;  // it has rolled past already
    dir = Host()->Forward();
    // The distance is measured from the world origin: 30 m in 2 s makes 15 m/s. Without a time,
    // `velocityMgn` avoids dividing by zero.
    velocity = actionTime > 0 ? vehicleRigid->Position().Length() / actionTime : velocityMgn;
    if (ignoreCollision && ignoreCollisionFromAvgLvl <= AvgUpgradesLvl()) IgnoreCollision(Host());
}

void AnimationBeginningGame::IgnoreCollision(SceneObject* strikingElement) {
    const RearWheelDrive* vehicle = CurrentVehicle();
    if (!strikingElement || !vehicle) return;
    // Inactive colliders are included, so parts switched on later are covered too.
    const auto strikers = strikingElement->AllBelow<Collider>(Inactive::Include);
    for (Collider* own : vehicle->AllBelow<Collider>(Inactive::Include))
        for (Collider* striker : strikers) Collider::IgnorePair(own, striker);
}

void AnimationBeginningGame::DriveVehicle() {
    // Read anew in each step, so the goal follows a moving pelvis.
    if (pelvis) ZPos = pelvis->Position().z;
    const Vector3 place = vehicleRigid->Position();
    if (place.z < ZPos) return vehicleRigid->MoveTo(place + dir * (velocity * Clock::StepTime()));
    // From here physics takes over, at `velocityMgn` instead of the approach speed. Dropping the
    // body ends the wait in `AnimationEndCoro`, and `DriveVehicle` must not be called again
    // without a new one.
    vehicleRigid->kinematic = false;
    vehicleRigid->SetVelocity(dir * velocityMgn);
    vehicleRigid = nullptr;
    isDuring = false;
}

void AnimationBeginningGame::OnTriggerEnter(Collider& other) {
    if (!useTrigger || triggered || !IsOnCarLayer(other)) return;
    // Ends the timed wait and blocks further contacts; `isDuring` ends the wait for a rigid
    // vehicle.
    triggered = true;
    isDuring = false;
}
