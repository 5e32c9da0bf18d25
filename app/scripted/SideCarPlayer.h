#pragma once
#include "app/scripted/LevelPlayer.h"

namespace scripted {

/// Drives a 2D car, lands it on its wheels and lets go where it gets no further.
class SideCarPlayer : public LevelPlayer {
protected:
    void Drive() override;
};

}  // namespace scripted
