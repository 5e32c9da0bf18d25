#pragma once
#include "app/scripted/Player.h"

namespace scripted {

/// Corrects the aim after each shot, until every mission of the first level is won.
class SlingPlayer : public Player {
public:
    bool PlayRun() override;
    bool IsDone() const override { return isLevelDone; }

private:
    bool Shoot();

    float pull = 10;  ///< metres
    bool isLevelDone = false;
};

}  // namespace scripted
