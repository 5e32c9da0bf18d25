#pragma once

/// Plays three levels as a player would, by pressing the buttons on the screen, and buys an upgrade whenever the wallet
/// allows. Prints a line for each run. Gives the program's exit code: not 0 when the game got stuck.
int ScriptedPlay();
