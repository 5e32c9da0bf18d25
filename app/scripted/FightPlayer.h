#pragma once
#include "app/scripted/LevelPlayer.h"

namespace scripted {

/// Punches the rival and blocks what comes back. Every second fight it stands there and loses.
class FightPlayer : public LevelPlayer {
public:
    bool onlyHits = false;  ///< never blocks

protected:
    void Prepare() override;
    void Drive() override;

    bool fights = false;
};

}  // namespace scripted
