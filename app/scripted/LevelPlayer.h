#pragma once
#include <set>
#include <string>

#include "app/scripted/Player.h"

namespace scripted {

/// Buys upgrades in the menu and starts runs there until it has come to the third level.
class LevelPlayer : public Player {
public:
    /// Steers for what he sees. In a race he looks far ahead, and takes the inner side of bends.
    bool isGood = false;

    bool PlayRun() override;
    bool IsDone() const override;

protected:
    /// From the menu.
    bool StartRun();
    /// In the menu, before each run.
    virtual void Prepare();
    /// Goes on with a run, for a frame or longer.
    virtual void Drive();
    /// Puts the finger down, or drags it on.
    void Hold() const;
    virtual void ReportRun(const std::string& level, int distance, const char* end);

private:
    std::set<std::string> levels;
};

}  // namespace scripted
