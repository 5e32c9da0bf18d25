#pragma once
#include <algorithm>
#include <array>

#include "engine/math/Random.h"
#include "game/core/flow/GameManager.h"
#include "game/core/flow/GameTutorial.h"
#include "game/core/ui/BoardManager.h"

// What the upgrade boards of the 3D vehicles and of the 2D cars have in common.

namespace UpgradeBoard {

/// Several upgrades could be had for a video: only one of them is offered.
template <size_t N>
void KeepOneOffer(std::array<bool, N>& offers) {
    if (std::ranges::count(offers, true) < 2) return;
    int kept;
    do kept = engine::Random::Shared().Range(0, int(N));
    while (!offers[kept]);
    offers = {};
    offers[kept] = true;
}

/// There is nothing to buy before the first run, or before the lessons are over.
inline bool IsTooEarly(GameManager& game) {
    return GameTutorial::IsTutorialOnScene ? game.AttemptsEndCounter() < 2 : game.AttemptsCounter() == 0;
}

/// These only lay over the play menu: its upgrades are drawn already.
inline bool IsStillDrawnAfter(BoardManager::Board before) {
    using enum BoardManager::Board;
    return before == offlineEarnings || before == rateMe || before == waitForPM;
}

}  // namespace UpgradeBoard
