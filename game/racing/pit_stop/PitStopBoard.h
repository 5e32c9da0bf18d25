#pragma once
#include "game/core/flow/SceneSingleton.h"

/// The pit-stop popup.
class PitStopBoard : public Utils::SceneSingleton<PitStopBoard> {
public:
    void HidePopup() {}
};
