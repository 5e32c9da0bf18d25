#pragma once
#include <memory>

#include "app/scripted/Player.h"

/// Knows the mode of the running edition.
std::unique_ptr<scripted::Player> PlayerOfEdition();

/// Plays the running edition as a player would, by touching the screen: so many runs, or with 0 until the scripted
/// player of its mode is done. A run lasts until the next pay and prints a line. Gives the program's exit code: not 0
/// when the game got stuck or paid a wrong sum.
int ScriptedPlay(int runs);

/// So many runs, or with 0 until the player is done; tells where the game got stuck.
bool PlayRuns(scripted::Player& player, int runs);
