#pragma once

/// Plays as a player would, by pressing the buttons on the screen, and buys an upgrade whenever the wallet allows:
/// three levels, and at least so many runs. Prints a line for each run. Gives the program's exit code: not 0 when the
/// game got stuck or paid a wrong sum.
int ScriptedPlay(int runs);
