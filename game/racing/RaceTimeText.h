#pragma once
#include <cmath>
#include <string>

#include "engine/text/Format.h"

/// mm:ss.t, cut and not rounded: what race clocks and standings show.
inline std::string RaceTimeText(float seconds) {
    return engine::Format("{0:D2}:{1:D2}.{2}", int(seconds / 60), int(std::fmod(seconds, 60.0f)),
                          int(std::fmod(seconds * 10, 10.0f)));
}
