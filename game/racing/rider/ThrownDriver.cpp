/*
 * Turns a seated driver into a free physical body with a capsule, a velocity and a spin, then
 * plays his waving clip. The player's driver gets there through the jump event and a short wait,
 * while others have to be thrown by a call to Throw. Both ways end in Throw, which works once.
 */
#include "game/racing/rider/ThrownDriver.h"

#include "engine/math/Random.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "game/racing/rider/PlayerAnimController.h"
#include "game/vehicles/car/VehicleMotion.h"
#include "game/vehicles/triggers/JumpTrigger.h"

using namespace engine;

static constexpr float RivalStays = 2.5f;  ///< seconds; later he would lie in the picture of the finish
static constexpr float RivalShare = 0.4f;  ///< of the own driver's speed: he falls behind

void ThrownDriver::OnStart() {
    const auto* riding = Above<PlayerAnimController>();
    // A driver with no rider controller above him doesn't subscribe either.
    if (riding && !riding->itsOpponent()) JumpTrigger::OnAfterJumpEvent.Subscribe(this, &ThrownDriver::PlayerCrashed);
}

void ThrownDriver::PlayerCrashed() {
    StartRoutine(FollowVehicle(), "FollowVehicle");
}

/// Until the crash has thrown the vehicle itself.
Routine ThrownDriver::FollowVehicle() {
    co_await Seconds(0.15f);
    // The velocity is read after the wait, so it is the one the vehicle has by then.
    Throw(VehicleMotion::Velocity());
}

void ThrownDriver::Throw(const Vector3& vehicleVelocity) {
    if (std::exchange(isThrown, true)) return;
    // Both searches go up through the parents, so they must come before the driver is detached
    // below.
    const auto* vehicle = Above<Body>();
    const auto* riding = Above<PlayerAnimController>();
    const bool isRival = riding && riding->itsOpponent();
    const Vector3 push = Host()->DirectionToWorld(velocity);
    auto* shape = Host()->Add<CapsuleCollider>();
    shape->centre = {0, 0.45f, 0};
    shape->radius = 0.3f;
    shape->height = 1.3f;
    // The new capsule starts out in the midst of the vehicle's shapes and would collide with them
    // at once.
    if (vehicle)
        for (Collider* part : vehicle->AllBelow<Collider>(Inactive::Include)) Collider::IgnorePair(shape, part);
    Host()->SetParent(nullptr);
    auto* body = Host()->Add<Body>();
    body->mass = mass;
    // From a vehicle at 20 m/s the player's driver takes 19 m/s and a rival 7.6 m/s; the push is
    // added in full to either.
    body->SetVelocity(vehicleVelocity * (isRival ? RivalShare : 1) * share + push);
    Random& random = Random::Shared();
    // The spin about the upright axis is half as strong: with 5 it lies between -2.5 and 2.5.
    body->SetSpin({random.Range(-spin, spin), random.Range(-spin, spin) / 2, random.Range(-spin, spin)});
    if (legs) legs->SetLocalPose({0, -0.3f, 0}, Quaternion::Euler(80, 0, 0));
    StartRoutine(Wave(), "Wave");
    if (isRival) CallAfter(RivalStays, &ThrownDriver::Leave);
}

void ThrownDriver::Leave() {
    Host()->SetActive(false);
}

/// The vehicle's own reaction to the crash stops all clips.
Routine ThrownDriver::Wave() {
    co_await NextFrame();
    auto* clips = Get<ClipPlayer>();
    if (!clips || !clips->Has(wavingClip)) co_return;
    clips->SetEnabled(true);
    clips->Play(wavingClip);
    if (ClipState* waving = clips->State(wavingClip)) waving->speed = 2;
}

DESCRIBE(ThrownDriver, Component) {
    FIELDS(wavingClip, legs, mass, share, velocity, spin);
}
