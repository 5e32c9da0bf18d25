/*
 * Holds a rider in his pose as a passive figure and turns him into loose bodies the first time an
 * accepted vehicle shape touches him. The animation setup makes his shapes triggers and his bodies
 * kinematic. A contact passes the checks in the trigger callback, then DoTrigger reports the crash
 * and FallOff undoes both settings and throws chosen bodies with part of the vehicle's motion.
 */
#include "game/racing/rider/RivalRider.h"

#include "engine/math/Random.h"
#include "game/core/utils/Vibration.h"
#include "game/level/PlayerTests.h"
#include "game/racing/track_race/BaseAnimController.h"
#include "game/vehicles/VehicleLayers.h"
#include "game/vehicles/car/VehicleMotion.h"

using namespace engine;

void RivalRider::InitGameplayAnim() {
    const std::string loop = RideLoopAnim();
    // Playing, sampling and stopping in one go writes the clip's pose to the skeleton without
    // leaving the clip running.
    if (playerAnim && playerAnim->Play(loop)) {
        playerAnim->Sample();
        playerAnim->Stop(loop);
    }
    lastRideLoopAnim.clear();  // only a pose: the race starts the loop anew
    for (Collider* shape : allColliders) shape->isTrigger = true;
    for (Body* body : AllBelow<Body>(Inactive::Include)) {
        body->kinematic = true;
        rigidbodies.emplace_back(body);
    }
}

void RivalRider::OnStart() {
    InitFollowObjects();
    if (Has(startAnimName)) {
        CheckLastRideAnimName(startAnimName, false);
        ClipState* start = playerAnim->State(startAnimName);
        // A random point within the clip keeps riders with the same clip from moving in step.
        start->SetTime(Random::Shared().Range(0.0f, start->Length()));
    }
    PlaySlideParticles();
}

// The hit

bool RivalRider::IsOfVehicle(const Collider& shape) {
    return shape.Host()->layer == VehicleLayers::CarLayerValue();
}

void RivalRider::IgnoreContacts(Collider& shape) const {
    for (Collider* own : allColliders)
        if (own && own != &shape) Collider::IgnorePair(own, &shape);
}

void RivalRider::OnTriggerEnter(Collider& other) {
    if (gameplayAnim && gameplayAnim->isInPitStopArea) return;  // nobody can steer there
    if (!CanTriggerCollider(other) || !VehicleOf(other)) return;
    // The exchange sets the flag and returns its old value, so further shapes that touch him don't
    // set off a second fall.
    if (!std::exchange(wasTriggered, true)) DoTrigger(other);
}

void RivalRider::DoTrigger(Collider&) {
    Vibration::PlayHeavyVibe();
    if (auto* sounds = SfxManager::Instance()) sounds->PlayRagdollHit(1);
    PlayerCrashed();
    FallOff();
}

void RivalRider::FallOff() {
    Host()->SetParent(nullptr);
    if (gameplayAnim && gameplayAnim->playerObject == Host()) gameplayAnim->playerObject = nullptr;  // moves by itself
    for (Collider* shape : allColliders)
        if (shape) shape->isTrigger = false;
    for (Body* body : rigidbodies)
        if (body) body->kinematic = false;
    Random& random = Random::Shared();
    for (Body* body : addVelocityOnCollision) {
        if (!body) continue;
        body->kinematic = false;
        // Drawn anew for each body, so they drift apart: at 20 m/s and a multiplier of 0.625 a
        // body takes between 10.9 and 14.1 m/s.
        const Vector3 taken = VehicleMotion::Velocity() * (random.Range(0.875f, 1.125f) * addVelocityMultiplier);
        body->SetVelocity(ExtraVelocity() + taken);
        body->SetSpin(ExtraSpin() + VehicleMotion::AngularVelocity() * random.Range(0.15f, 0.3f));
    }
}

DESCRIBE(RivalRider, PlayerAnimController) {
    FIELDS(addVelocityOnCollision, addVelocityMultiplier, addLocalVelocityRand);
}
