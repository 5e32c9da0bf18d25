#pragma once
#include "app/scripted/LevelPlayer.h"

namespace scripted {

/// Holds on the ramp, and while his rider falls, so that he bounces; lets go to slide and at gates.
class RidingPlayer : public LevelPlayer {
protected:
    void Drive() override;
};

}  // namespace scripted
