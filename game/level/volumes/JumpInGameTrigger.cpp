/*
 * Starts or ends the in-game jump of a rider who enters, or, as a pre-jump trigger, sets the
 * pre-jump status of the player alone. The player is handled once, with an optional camera shake;
 * opponents get the jump call without it. Afterwards colliders are told to ignore this trigger, so
 * that the many parts of one rider do not fire it again.
 */
#include "game/level/volumes/JumpInGameTrigger.h"

#include "engine/physics/Body.h"
#include "game/racing/rider/OpponentAnimController.h"
#include "game/racing/rider/OpponentBackwardsAnimController.h"
#include "game/vehicles/cameras/CameraMove.h"

using namespace engine;

void JumpInGameTrigger::OnStart() {
    collider = Get<Collider>();
    collider->isTrigger = true;
}

/// The player's shape belongs to the vehicle, which carries the rider.
static PlayerAnimController* RiderOf(const Collider& shape) {
    if (auto* rider = shape.Above<PlayerAnimController>()) return rider;
    const Body* vehicle = shape.AttachedBody();
    return vehicle ? vehicle->Below<PlayerAnimController>() : nullptr;
}

void JumpInGameTrigger::OnTriggerEnter(Collider& other) {
    auto* runner = RiderOf(other);
    auto* opponent = dynamic_cast<OpponentAnimController*>(runner);
    // A dynamic_cast of null gives null, so a shape without a rider passes both branches and just
    // has its own pair ignored at the end.
    const bool isPlayer = runner && !opponent && !dynamic_cast<OpponentBackwardsAnimController*>(runner);
    if (isPlayer && !playerWasEnter) return StartPlayer(*runner);
    if (opponent && !itIsPreJumpTrigger) {
        opponent->SetJumpInGameStartStop(!isEndTrigger);
        Ignore(*opponent);
    }
    // The entering shape may be the vehicle's and missing from allColliders, so it is ignored by
    // itself.
    Collider::IgnorePair(&other, collider);
}

void JumpInGameTrigger::StartPlayer(PlayerAnimController& runner) {
    playerWasEnter = true;
    if (itIsPreJumpTrigger) {
        runner.SetPreJumpStatus();
    } else {
        runner.SetJumpInGameStartStop(!isEndTrigger);
        if (auto* camera = CameraMove::Instance(); camera && useShake && shakeDuration > 0.001f) {
            camera->SetShake(true);
            CallAfter(shakeDuration, &JumpInGameTrigger::DisbaleCameraShake);
        }
    }
    Ignore(runner);
}

// Looks the camera up again, as it may be gone once shakeDuration has passed.
void JumpInGameTrigger::DisbaleCameraShake() {
    if (auto* camera = CameraMove::Instance()) camera->SetShake(false);
}

void JumpInGameTrigger::Ignore(const PlayerAnimController& runner) const {
    for (Collider* part : runner.allColliders)
        if (part) Collider::IgnorePair(part, collider);
}

DESCRIBE(JumpInGameTrigger, Component) {
    FIELDS(itIsPreJumpTrigger, isEndTrigger, useShake, shakeDuration);
}
