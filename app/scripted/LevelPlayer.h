#pragma once
#include <set>
#include <string>

#include "app/scripted/Player.h"

namespace scripted {

/// Buys upgrades in the menu and starts runs there until it has come to the third level.
class LevelPlayer : public Player {
public:
    bool PlayRun() override;
    bool IsDone() const override;

protected:
    /// Goes on with a run, for a frame or longer.
    virtual void Drive();

private:
    std::set<std::string> levels;
};

}  // namespace scripted
