#pragma once

/// For tuning an edition: plays the first three levels as its scripted player does and says how many runs each of them
/// takes; then what an idle player reaches there, and how far (in a race or a delivery: how fast) so many runs go on
/// average with each of some levels of the upgrades. Of the match race it says how many of so many races are won by the
/// quick and by the slow. Gives the program's exit code.
int MeasureDistances(int runs);
