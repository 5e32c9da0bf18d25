#pragma once
#include "app/scripted/Player.h"

namespace scripted {

/// Always takes the vehicle that fits the ground, until every vehicle has been won. With that it must win each race.
class MatchPlayer : public Player {
public:
    bool PlayRun() override;
    bool IsDone() const override;
};

}  // namespace scripted
