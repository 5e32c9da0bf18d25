#pragma once
#include "app/scripted/LevelPlayer.h"

namespace scripted {

/// Helps the driver between the levels whenever the menu offers it; that is a run of its own.
class DoctorPlayer : public LevelPlayer {
public:
    bool PlayRun() override;
};

}  // namespace scripted
