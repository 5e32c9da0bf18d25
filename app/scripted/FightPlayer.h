#pragma once
#include "app/scripted/LevelPlayer.h"

namespace scripted {

/// Punches and kicks the rival in turn, blocks what comes back, and gives a special hit for it.
class FightPlayer : public LevelPlayer {
public:
    bool onlyHits = false;      ///< never blocks
    bool fightsAlways = false;  ///< else it stands there and loses every second fight

protected:
    void Prepare() override;
    void Drive() override;

private:
    bool fights = false, kicks = false, isBlocking = false;
};

}  // namespace scripted
