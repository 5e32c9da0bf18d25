#pragma once
#include "app/scripted/LevelPlayer.h"

namespace scripted {

/// Rides as a good player does: holds while he falls, so that he bounces, and lets go to slide.
class RidingPlayer : public LevelPlayer {
protected:
    void Drive() override;
};

}  // namespace scripted
