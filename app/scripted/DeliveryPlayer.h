#pragma once
#include "app/scripted/Player.h"

namespace scripted {

/// Drives from one paying stop to the next and does what the lessons ask for, until every level is complete.
class DeliveryPlayer : public Player {
public:
    bool onlyDrives = false;  ///< opens, serves and buys nothing on its way but what lessons ask for; reports nothing

    bool PlayRun() override;
    bool IsDone() const override;
};

}  // namespace scripted
