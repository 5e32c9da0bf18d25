#pragma once
#include "app/scripted/LevelPlayer.h"

namespace scripted {

/// Punches the rival and blocks what comes back.
class FightPlayer : public LevelPlayer {
    void Drive() override;
};

}  // namespace scripted
