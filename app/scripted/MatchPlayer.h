#pragma once
#include "app/scripted/Player.h"

namespace scripted {

/// Takes the vehicle that fits the ground, until every vehicle has been won. With that it must win each race; in every
/// fourth one it keeps the first vehicle and mostly loses.
class MatchPlayer : public Player {
public:
    double reaction = 0;  ///< seconds from new ground to the tap; with any it may lose, and reports nothing
    bool isWon = false;   ///< the last race

    bool PlayRun() override;
    bool IsDone() const override;

private:
    int races = 0;
};

}  // namespace scripted
