/*
 * Asks the board manager for another board; without a manager, or when that board is current
 * already, nothing happens and no sound plays.
 */
#include "game/core/ui/GameStateChanger.h"

#include "game/core/audio/PlaySfx.h"

using namespace engine;

void GameStateChanger::ChangeState() {
    auto* boards = BoardManager::Instance();
    if (!boards || boards->CurrentBoardIs(boardToChange)) return;
    if (playSound) PlaySfx(soundClip);
    boards->ShowBoard(boardToChange);
}

DESCRIBE(GameStateChanger, Component) {
    FIELDS(playSound, soundClip, boardToChange);
    OPERATIONS(ChangeState);
}
