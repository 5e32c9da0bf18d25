#pragma once

/// For tuning a vehicle edition: plays the first level so many times without upgrades, then as many jumps with each of
/// some levels of the engine and of the boost, and prints how far they carry. Gives the program's exit code.
int MeasureDistances(int runs);
