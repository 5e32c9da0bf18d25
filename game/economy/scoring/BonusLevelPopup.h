#pragma once
#include "game/core/flow/SceneSingleton.h"

/// Offers the bonus level on the play menu.
class BonusLevelPopup : public Utils::SceneSingleton<BonusLevelPopup> {
public:
    bool CanShowPopup() { return false; }
};
