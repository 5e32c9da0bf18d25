#pragma once
#include "game/core/flow/SceneSingleton.h"

/// The screen with the maker's other games. What it shows is all in the scene.
class MoreGamesPanel : public Utils::SceneSingleton<MoreGamesPanel> {
public:
    void Show() {}
    void Hide() {}
};
