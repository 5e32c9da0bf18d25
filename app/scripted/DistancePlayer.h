#pragma once

/// Plays the first level of a vehicle edition so many times with each of some levels of the engine and of the boost and
/// prints how far the vehicle comes on average: for tuning. The goal is out of the way meanwhile. Gives the program's
/// exit code.
int MeasureDistances(int runs);
