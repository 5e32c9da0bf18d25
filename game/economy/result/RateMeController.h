#pragma once
#include "game/core/flow/SceneSingleton.h"

/// Decides when the player is asked to rate the game.
class RateMeController : public Utils::SceneSingleton<RateMeController> {
public:
    bool CanShowRateMe() { return false; }
    void TryForceRateMeOnNextAttempt() {}
};
