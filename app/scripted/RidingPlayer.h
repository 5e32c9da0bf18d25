#pragma once
#include "app/scripted/LevelPlayer.h"

namespace scripted {

/// Thrown off the car, he holds the screen to bounce, and lets go to slide.
class RidingPlayer : public LevelPlayer {
protected:
    void Drive() override;
};

}  // namespace scripted
