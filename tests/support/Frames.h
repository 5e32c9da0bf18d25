#pragma once
#include "engine/core/Loop.h"

/// Runs frames of a stepped clock.
inline void RunFrames(int count, double seconds = 0.02) {
    for (int i = 0; i < count; ++i) engine::Loop::Step(seconds);
}

/// Runs frames of 0.02 s for at least that long.
inline void RunFor(double seconds) {
    RunFrames(int(seconds / 0.02 + 0.999));
}
