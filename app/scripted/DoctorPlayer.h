#pragma once
#include "app/scripted/LevelPlayer.h"

namespace scripted {

/// Helps the driver between the runs, once on each level; that is a run of its own. The second patient is left half
/// treated.
class DoctorPlayer : public LevelPlayer {
public:
    bool PlayRun() override;
    bool IsDone() const override;

private:
    std::set<std::string> treatedOn;  ///< levels
};

}  // namespace scripted
