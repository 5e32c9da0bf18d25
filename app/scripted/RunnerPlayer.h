#pragma once
#include "app/scripted/LevelPlayer.h"

namespace scripted {

/// Leads a runner along the way with a finger on the joystick, and jumps over hurdles and gaps.
class RunnerPlayer : public LevelPlayer {
protected:
    void Drive() override;
};

}  // namespace scripted
