#pragma once
#include "game/core/flow/SceneSingleton.h"

/// The panel with the maker's other games.
class MoreGamesController : public Utils::SceneSingleton<MoreGamesController> {
public:
    void RewardVideoCoinsSucces() {}
    void RewardVideoCoinsFail() {}
};
