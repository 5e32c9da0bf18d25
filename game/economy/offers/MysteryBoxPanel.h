#pragma once
#include "game/core/flow/SceneSingleton.h"

/// The panel on which a filled mystery box is opened.
class MysteryBoxPanel : public Utils::SceneSingleton<MysteryBoxPanel> {
public:
    static inline engine::Static<bool> IsShowed{false};
};
