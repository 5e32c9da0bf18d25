/*
 * Ends a run at the caterpillar's head and records the reward's multiplier on the way there. Each
 * segment touched by the car writes its own value into the shared static, replacing the one
 * before. The head accepts a vehicle or its rider, ends the run, and then turns on its own updates
 * to slow the animation down. The static is cleared at start and on destruction, so no value
 * carries over to another level.
 */
#include "game/level/goals/BonusCaterpillar.h"

#include "engine/physics/Contact.h"
#include "game/characters/ragdoll/RagdollSoundController.h"
#include "game/level/PlayerTests.h"
#include "game/vehicles/car/RearWheelDrive.h"

using namespace engine;

void BonusCaterpillarController::OnStart() {
    multiplier = 0;
    anim = Get<ClipPlayer>();
    animState = anim ? anim->State("Anim") : nullptr;
    if (animState) animState->speed = speedAnimation;
    coll = Get<Collider>();
    SetEnabled(false);
}

void BonusCaterpillarController::OnTriggerEnter(Collider& other) {
    RearWheelDrive* vehicle = VehicleOf(other);
    // A rider's body part counts too, even when the vehicle itself does not arrive.
    if (!vehicle)
        if (const auto* rider = other.Above<RagdollController>()) vehicle = rider->rearWheelDrive;
    if (!vehicle) return;
    vehicle->DoEndGame(false);
    // With the collider off, the parts that follow do not end the run again.
    coll->SetEnabled(false);
    SetEnabled(true);
}

/// It comes to rest.
void BonusCaterpillarController::OnUpdate() {
    // The speed falls by 1 per second, so a speed of 2.5 takes 2.5 seconds to stop.
    if (animState) animState->speed = MoveToward(animState->speed, 0, Clock::FrameTime());
}

void BonusCaterpillarTrigger::OnTriggerEnter(Collider& other) {
    if (IsOnCarLayer(other)) BonusCaterpillarController::multiplier = multiplier;
}

void BonusCaterpillarTrigger::OnContactEnter(const Contact& contact) {
    OnTriggerEnter(*contact.other);
}

DESCRIBE(BonusCaterpillarController, Component) {
    FIELDS(speedAnimation);
    OPERATIONS(SetMultiplier);
}
DESCRIBE(BonusCaterpillarTrigger, Component) {
    FIELDS(multiplier);
}
