#pragma once
#include "game/core/flow/SceneSingleton.h"

/// The fortune wheel.
class FortuneWheelPopup : public Utils::SceneSingleton<FortuneWheelPopup> {
public:
    static inline engine::Static<bool> IsShowed{false};
    static bool IsAnyTutorialShownOrTrying() { return false; }

    bool canUseTimer = false;  ///< the free spin comes back after a while

    int TimeToUnlock() const { return 0; }  ///< seconds until then
    bool CanShowPopup() { return false; }
    void VideoSucces() {}
    void VideoFail() {}
};
