#pragma once
#include "app/scripted/LevelPlayer.h"

namespace scripted {

/// Punches the rival and blocks what comes back.
class FightPlayer : public LevelPlayer {
public:
    bool onlyHits = false;      ///< never blocks
    bool fightsAlways = false;  ///< else it stands there and loses every second fight

protected:
    void Prepare() override;
    void Drive() override;

private:
    bool fights = false;
};

}  // namespace scripted
