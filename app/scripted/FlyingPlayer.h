#pragma once
#include "app/scripted/LevelPlayer.h"

namespace scripted {

/// Flies a rider as a good player does: holds to glide, lets go to drop onto what throws him up again.
class FlyingPlayer : public LevelPlayer {
protected:
    void Drive() override;
};

}  // namespace scripted
