#pragma once
#include "app/scripted/LevelPlayer.h"

namespace scripted {

/// Flies a rider as a good player does: leans to rings and coins, and lets go to dive into the goal.
class FlyingPlayer : public LevelPlayer {
protected:
    void Drive() override;
};

}  // namespace scripted
