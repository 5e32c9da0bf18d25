#pragma once
#include "game/core/flow/SceneSingleton.h"

/// The fortune wheel.
class FortuneWheelPopup : public Utils::SceneSingleton<FortuneWheelPopup> {
public:
    static inline engine::Static<bool> IsShowed{false};
    static bool IsAnyTutorialShownOrTrying() { return false; }

    bool CanShowPopup() { return false; }
    void VideoSucces() {}
    void VideoFail() {}
};
