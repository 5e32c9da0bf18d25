#pragma once
#include "game/core/flow/SceneSingleton.h"

/// The daily wheel of the delivery game.
class SpinTheTrain : public Utils::SceneSingleton<SpinTheTrain> {
public:
    bool WasUsedToday() const { return false; }
};
