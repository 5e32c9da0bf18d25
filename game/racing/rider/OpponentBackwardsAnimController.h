#pragma once
#include "game/racing/rider/RivalRider.h"

/// The rider of a racer that comes toward the player.
class OpponentBackwardsAnimController : public RivalRider {
protected:
    void InitGameplayAnim() override;
    bool CanTriggerCollider(engine::Collider& shape) override;
};
