/*
 * Holds the settings of one board change: the target, the click sound and whether it is played.
 */
#pragma once
#include "game/core/audio/SfxManager.h"
#include "game/core/ui/BoardManager.h"

/// A button's way to another board.
class GameStateChanger : public engine::Component {
public:
    bool playSound = true;
    SfxManager::ClipType soundClip = SfxManager::ClipType::buttonDown;
    BoardManager::Board boardToChange = BoardManager::Board::playMenu;

    void ChangeState();
};
