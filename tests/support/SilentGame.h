#pragma once
#include "game/core/flow/GameManager.h"

/// A game manager that only passes on when runs begin and end: `game->OnGameplayStart.Raise()`.
inline GameManager* SilentGame() {
    auto* game = engine::SceneObject::Create("Game")->Add<GameManager>();
    game->SetEnabled(false);
    return game;
}
