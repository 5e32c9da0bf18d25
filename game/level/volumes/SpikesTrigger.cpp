/*
 * Catches one vehicle at a time, brings it to a standstill, freezes it and then ends its run.
 * OnTriggerEnter raises the flags and starts SpikesCor; OnTriggerExit can still call it off until
 * the body is frozen, unless forceEnd is set. LetGo lowers the flags in either case.
 */
#include "game/level/volumes/SpikesTrigger.h"

#include "game/level/HitSound.h"
#include "game/level/PlayerTests.h"
#include "game/level/motion/ObstacleMove.h"
#include "game/vehicles/car/RearWheelDrive.h"
#include "game/vehicles/damage/CarDamageController.h"

using namespace engine;

/// It has a body, and nobody holds it yet.
static bool CanHold(const RearWheelDrive* vehicle) {
    return vehicle && vehicle->rigid && !vehicle->rigid->kinematic;
}

/// On moving spikes the vehicle rides once to and fro.
void SpikesTrigger::OnStart() {
    const SceneObject* parent = Host()->Parent();
    // An AnimationTime of 1.5 s gives a delay of 3 s, which also makes SpikesCor skip the soft
    // braking.
    if (const auto* mover = parent ? parent->Above<ObstacleMove>() : nullptr) gameEndDelay = 2 * mover->AnimationTime();
}

void SpikesTrigger::OnTriggerEnter(Collider& other) {
    RearWheelDrive* vehicle = VehicleOf(other);
    if (isOnTrigger || !CanHold(vehicle)) return;
    isOnTrigger = IsOnSpikes = true;
    if (vehicle->carDamageController) vehicle->carDamageController->DetachAllParts(Position());
    // Otherwise the vehicle would go on falling while SpikesCor brakes it.
    vehicle->rigid->useGravity = false;
    StartRoutine(SpikesCor(vehicle), "SpikesCor");
}

/// Only until it has stopped: else spikes that move on would leave it there for good.
void SpikesTrigger::OnTriggerExit(Collider& other) {
    const RearWheelDrive* vehicle = VehicleOf(other);
    // Once SpikesCor has made the body kinematic, CanHold fails and the exit is ignored.
    if (!isOnTrigger || forceEnd || !CanHold(vehicle)) return;
    vehicle->rigid->useGravity = true;
    StopRoutines();
    LetGo();
}

/// Else the next run would never end.
void SpikesTrigger::OnDestroy() {
    if (isOnTrigger) LetGo();
}

void SpikesTrigger::LetGo() {
    isOnTrigger = IsOnSpikes = false;
}

Routine SpikesTrigger::SpikesCor(Ref<RearWheelDrive> vehicle) {
    PlayHitSound(clipsOnTrigger, clipsPitchRandom);
    const Ref<Body> body = vehicle->rigid;
    if (gameEndDelay <= 0) {
        float rate = 20;
        do {
            // At 60 frames per second a rate of 20 takes off a third each frame: 9 metres per
            // second, 6, then about 4.
            body->SetVelocity(Lerp(body->Velocity(), Vector3::Zero, Clock::FrameTime() * rate));
            if (rate <= 35) rate += 0.1f;
            co_await NextFrame();
        } while (body->Velocity().Length() > 0.5f);
    }
    body->SetVelocity({});
    body->SetSpin({});
    body->kinematic = true;
    // Comes before the wait, so that the vehicle moves along with the spikes during it.
    if (reparentVehicle) vehicle->Host()->SetParent(Host());
    if (gameEndDelay > 0) co_await Seconds(gameEndDelay);
    // The flags go down first, so that the calls which end the run no longer find this vehicle
    // held.
    LetGo();
    if (destroyVehicleAtEnd)
        vehicle->SoftResetGameplay(true);
    else
        vehicle->DoEndGame(false);
}

DESCRIBE(SpikesTrigger, Component) {
    FIELDS(forceEnd, reparentVehicle, destroyVehicleAtEnd, clipsOnTrigger, clipsPitchRandom, gameEndDelay);
}
