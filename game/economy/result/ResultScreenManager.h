#pragma once
#include "game/core/flow/SceneSingleton.h"

/// The page at the end of a run.
class ResultScreenManager : public Utils::SceneSingleton<ResultScreenManager> {
public:
    bool useNextLevelProgressAnim = false;
    int totalDistance = 0;  ///< metres

    void ShowConfetti(float seconds) { (void)seconds; }

    void ButtonNextLevelForVideoSuccess() {}
    void UpdateGetButtonBg() {}
};
