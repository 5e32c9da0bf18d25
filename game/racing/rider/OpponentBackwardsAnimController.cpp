/*
 * Ties a rival rider to the oncoming racer above it, switches itself off without one, and lets
 * only vehicle shapes trigger.
 */
#include "game/racing/rider/OpponentBackwardsAnimController.h"

#include "game/racing/track_race/OpponentGameplayBackwardsAnimController.h"

using namespace engine;

void OpponentBackwardsAnimController::InitGameplayAnim() {
    // Must be set before the base setup, which then finds this racer.
    gameplayAnim = Above<OpponentGameplayBackwardsAnimController>();
    SetEnabled(bool(gameplayAnim));
    RivalRider::InitGameplayAnim();
}

bool OpponentBackwardsAnimController::CanTriggerCollider(Collider& shape) {
    if (IsOfVehicle(shape)) return true;
    IgnoreContacts(shape);
    return false;
}

DESCRIBE(OpponentBackwardsAnimController, RivalRider) {}
